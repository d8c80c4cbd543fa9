using WqKit;

namespace Brisklume;

/// <summary>Which box comes back when that for lives closes; none when the counter at the top opened it.</summary>
public sealed record EnergyBoxInfo(Type? backType = null);

/// <summary>What friends are sent or asked for, and which box comes back afterwards.</summary>
/// <param name="type">Item id.</param>
public sealed record SendMessageInfo(FriendActionType actionType, string type, Func<object?, bool>? exitEvent, Type? backType, object? data);

/// <summary>The game server's save, and who wants to know whether the player took it.</summary>
public sealed record UserSyncChooseBoxData(WqJSONObject serverJS, Action<bool>? action)
{
    public void TiggerAction(bool serverChosen) => action.Tell(serverChosen);
}

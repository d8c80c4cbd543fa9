using WqKit;

namespace Brisklume;

/// <summary>A command with its message, a JSON text.</summary>
public sealed record GameServerRequestBaseItem(GameServerRequestCmd cmd, string message);

/// <summary>A request on its way, and who waits for its answer.</summary>
public sealed class GameServerRequestItem(GameServerRequestBaseItem baseItem)
{
    /// <param name="code">0 for success.</param>
    public delegate void ItemRequestResult(int code, GameServerRequestItem item, WqJSONObject? answer);

    public const string Store = "GooglePlay";

    public GameServerRequestBaseItem baseItem { get; } = baseItem;
    public event ItemRequestResult? callBack;

    /// <summary>What is sent: the message, and which game it comes from.</summary>
    public string GetMessage()
    {
        var json = WqJSON.Deserialize(baseItem.message, false)!;
        json.Set("cmd", $"{baseItem.cmd}");
        json.Set("time", $"{TimeUtil.GetUTCTimestamp(true)}");
        json.Set("buildVersion", Device.AppVersion);
        json.Set("store", Store);
        return WqJSON.Serialize(json, true);
    }

    /// <summary>Tells everybody who waits. One who fails costs only itself.</summary>
    public void Answer(int code, WqJSONObject? answer)
    {
        foreach (var waiting in Delegate.EnumerateInvocationList(callBack)) new Action(() => waiting(code, this, answer)).Tell();
    }
}

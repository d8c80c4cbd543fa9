using WqKit;

namespace Brisklume;

/// <summary>Shows the ids of the player, for whoever asks the support for help.</summary>
public sealed class UIDText : Component
{
    protected override void OnStart()
    {
        EventManager.RegisterEvent(UserModel.UIDChangeEvent, Refresh);
        Refresh();
    }

    protected override void OnDestroy() => EventManager.UnregisterEvent(UserModel.UIDChangeEvent, Refresh);

    void Refresh()
    {
        if (GameManager.Instance?.User is { } user) Get<Text>()!.Content = $"DevId:{user.devId}\nFBId:{user.fbId}";
    }
}

namespace Brisklume;

/// <summary>The choice between the device's save and the server's, when one is waiting.</summary>
public sealed class OrderActionUserSyncChoose : IOrderAction
{
    public IOrderActionType CurrOrderActionType => IOrderActionType.UserData;

    public bool Execute() => UserSyncChooseBox.CanShowUserSyncChooseBox(static serverChosen =>
    {
        // The map shows the house of the save that was left.
        if (serverChosen && GameManager.Instance is { isMapScene: true, User.CurrentMap: not MapType.BeachParty } game) game.GotoMapScene();
    });
}

[Unbuilt("the result of a purchase that finished while the game was away")]
public sealed class OrderActionPurchaseNotice : IOrderAction
{
    public IOrderActionType CurrOrderActionType => IOrderActionType.Purchase;
    public bool Execute() => false;
}

/// <summary>Holds its place in the queue and never shows anything.</summary>
public sealed class OrderActionFacebookConnectAward : IOrderAction
{
    public IOrderActionType CurrOrderActionType => IOrderActionType.FacebookConnectAward;
    public bool Execute() => false;
}

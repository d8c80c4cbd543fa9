namespace Brisklume;

[Unbuilt("the choice between the device's save and the server's")]
public sealed class OrderActionUserSyncChoose : IOrderAction
{
    public IOrderActionType CurrOrderActionType => IOrderActionType.UserData;
    public bool Execute() => false;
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

using WqKit;

namespace Brisklume;

/// <summary>When promotions are asked whether they have an offer.</summary>
public enum PromotionCheckPoint { MapScene, DiamondShop }

/// <param name="HasPopup">Its box has opened by itself.</param>
public readonly record struct PromotionCheckResult(bool IsOpen, bool HasPopup);

/// <summary>Offers a gift for money, for a while. The gift has a button at the side of the map, and a box that sometimes opens by itself.</summary>
public abstract class Promotion
{
    bool _isOpen;

    /// <summary>An offer has come or gone.</summary>
    public event Action? StateChanged;

    public DiamondPayItem? CurrentGift { get; protected set; }

    /// <summary>Seconds; -1 without an offer.</summary>
    public abstract int GetCurrentGiftLeftTime();

    public bool IsOpen => _isOpen && GetCurrentGiftLeftTime() > 0;

    /// <summary>At the start of the game: the offer of the last time goes on.</summary>
    public virtual void Init()
    {
        UpdateIsOpen();
        EventManager.RegisterEvent<string, WqPurchaseResult, string>(WqPurchaseManager.PurchaseFinished, OnPurchaseResult);
    }

    void OnPurchaseResult(string id, WqPurchaseResult result, string message)
    {
        if (result == WqPurchaseResult.Succ && id == CurrentGift?.iapId) OnBought();
    }

    /// <summary>The player has bought the gift.</summary>
    protected abstract void OnBought();

    /// <summary>Looks for a gift when there is none, and may show it.</summary>
    public abstract PromotionCheckResult CheckToOpen(PromotionCheckPoint point);

    /// <summary>Opens the box of the gift, if the store has a price for it.</summary>
    /// <param name="automatic">The player hasn't asked for it.</param>
    public abstract bool ShowBox(string source, bool automatic);

    protected void UpdateIsOpen()
    {
        var isOpen = GetCurrentGiftLeftTime() > 0;
        if (isOpen == _isOpen) return;
        _isOpen = isOpen;
        StateChanged.Tell();
    }
}

/// <summary>There is one of each kind.</summary>
public abstract class Promotion<T> : Promotion where T : Promotion<T>, new()
{
    static Promotion() => Runner.Resetting += static () => Instance = new();

    public static T Instance { get; private set; } = new();
}

using WqKit;

namespace Brisklume;

/// <summary>When promotions are asked whether they have an offer.</summary>
public enum PromotionCheckPoint { MapScene, DiamondShop }

/// <param name="HasPopup">Its box has opened by itself.</param>
public readonly record struct PromotionCheckResult(bool IsOpen, bool HasPopup);

/// <summary>
/// Offers a gift for money, for a while. The gift has a button at the side of the map (<see cref="PromotionEntry"/>), and a box that sometimes
/// opens by itself (<see cref="GiftBox"/>). Both are the same for all.
/// </summary>
public abstract class Promotion
{
    bool _isOpen;

    /// <summary>An offer has come or gone.</summary>
    public event Action? StateChanged;

    public DiamondPayItem? CurrentGift { get; protected set; }

    /// <summary>What its box counts as.</summary>
    protected abstract PopupPanelType GiftBoxType { get; }

    /// <summary>Seconds; -1 without an offer.</summary>
    public abstract int GetCurrentGiftLeftTime();

    public bool IsOpen => _isOpen && GetCurrentGiftLeftTime() > 0;

    /// <summary>At the start of the game: the offer of the last time goes on.</summary>
    public virtual void Init()
    {
        UpdateIsOpen();
        EventManager.RegisterEvent<IAPItem>(WqPurchaseManager.PurchaseGranted, OnPurchaseGranted);
    }

    /// <summary>The player has bought something, maybe this gift, and maybe before the game was started.</summary>
    protected abstract void OnPurchaseGranted(IAPItem product);

    /// <summary>Looks for a gift when there is none, and may show it.</summary>
    public abstract PromotionCheckResult CheckToOpen(PromotionCheckPoint point);

    /// <summary>Opens the box of the gift, if the store has a price for it.</summary>
    /// <param name="automatic">The player hasn't asked for it.</param>
    public virtual bool ShowBox(string source, bool automatic) => PopupPanelManager.Current?.ShowGiftBox(GiftBoxType, CurrentGift!, source, automatic) == true;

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

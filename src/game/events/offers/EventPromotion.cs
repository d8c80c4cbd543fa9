using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>
/// Offers some gifts as long as a live event is on, one after the other, and remembers how many the player has bought in it. Once a day the box of
/// a gift opens by itself.
/// </summary>
public abstract class EventPromotion<T>(ActivityType type) : Promotion<T> where T : EventPromotion<T>, new()
{
    /// <summary>Where it is remembered which event that was, what has opened last, and how many gifts were bought.</summary>
    static readonly string LastActivityId = typeof(T).Name + ".LastActivityId", LastAutoPopupDate = typeof(T).Name + ".LastAutoPopupDate",
        PurchaseState = typeof(T).Name + ".PurchaseState";

    /// <summary>The gifts, by the keys of their products.</summary>
    protected abstract string[] Products { get; }

    /// <summary>The first of them may be offered.</summary>
    protected virtual bool IsReady => true;

    /// <summary>The event that is on.</summary>
    ActivityController? Running => ActivityManager.Instance?.GetController(type, false) is { } found && found.GetActivityStatus() == ActivityStatus.Started ? found : null;

    /// <summary>What is remembered belongs to the event that is on.</summary>
    bool IsKnown => Running?.Id == Prefs.Get(LastActivityId, 0);

    public override int GetCurrentGiftLeftTime() => CurrentGift != null && IsKnown ? (int)Running!.GetUserModel().timeLeft : -1;

    public override void Init()
    {
        if (IsKnown) FindGift();
        base.Init();
        EventManager.RegisterEvent<ActivityType>(ActivityManager.EVT_ACTIVITY_CLOSE, OnActivityClosed);
    }

    void FindGift()
    {
        var bought = Prefs.Get(PurchaseState, 0);
        CurrentGift = bought < Products.Length && (bought > 0 || IsReady) ? DiamondPayConfig.Current.GetPayItem(Products[bought]) : null;
    }

    public override PromotionCheckResult CheckToOpen(PromotionCheckPoint point)
    {
        if (point != PromotionCheckPoint.MapScene) return default;
        if (CurrentGift == null && Running is { } running)
        {
            if (!IsKnown) Begin(running.Id);
            FindGift();
        }
        UpdateIsOpen();
        return new(IsOpen, IsOpen && ShowOfToday());
    }

    /// <summary>What was bought in an earlier event doesn't count.</summary>
    void Begin(int activity)
    {
        Forget();
        Prefs.Set(LastActivityId, activity);
        Prefs.Save();
    }

    /// <summary>Whoever has closed it once isn't welcomed with it again: on later days it waits until he comes home from a level.</summary>
    bool ShowOfToday()
    {
        var (icon, last) = (CurrentGift!.icon, Prefs.Get(LastAutoPopupDate, ""));
        var today = string.Create(CultureInfo.InvariantCulture, $"{icon}{Clock.UtcNow:yyyy-MM-dd}");
        if (last == today || last.StartsWith(icon, StringComparison.Ordinal) && GameManager.Instance is not { LastSceneType: SceneType.LevelScene } || !ShowBox("AutoPop", true)) return false;
        Prefs.Set(LastAutoPopupDate, today);
        Prefs.Save();
        return true;
    }

    /// <summary>This is kept apart from the save, so a game that ends before that is written comes here twice with the same gift.</summary>
    protected override void OnPurchaseGranted(IAPItem product)
    {
        if (!IsKnown || Array.IndexOf(Products, product.iapKey) is not (>= 0 and var bought)) return;
        Prefs.Set(PurchaseState, Math.Max(Prefs.Get(PurchaseState, 0), bought + 1));
        Prefs.Save();
        CurrentGift = null;
        UpdateIsOpen();
    }

    void OnActivityClosed(ActivityType closed)
    {
        if (closed != type) return;
        Forget();
        Prefs.Save();
        CurrentGift = null;
        UpdateIsOpen();
    }

    static void Forget()
    {
        foreach (var key in new[] { LastActivityId, LastAutoPopupDate, PurchaseState }) Prefs.Delete(key);
    }
}

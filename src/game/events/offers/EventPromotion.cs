using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>
/// Offers something as long as a live event is on, and remembers how many of its gifts the player has bought in it. Once a day the box of a gift
/// opens by itself.
/// </summary>
public abstract class EventPromotion<T>(ActivityType type) : Promotion<T> where T : EventPromotion<T>, new()
{
    /// <summary>Where it is remembered which event that was, what has opened last, and how many gifts were bought.</summary>
    static readonly string LastActivityId = typeof(T).Name + ".LastActivityId", LastAutoPopupDate = typeof(T).Name + ".LastAutoPopupDate",
        PurchaseState = typeof(T).Name + ".PurchaseState";

    /// <summary>The product on offer to somebody who has bought so many; empty for none.</summary>
    protected abstract string ProductAfter(int purchases);

    /// <summary>The event that is on.</summary>
    ActivityController? Running => ActivityManager.Instance?.GetController(type, false) is { } found && found.GetActivityStatus() == ActivityStatus.Started ? found : null;

    public override int GetCurrentGiftLeftTime() =>
        CurrentGift != null && Running is { } running && running.GetConfig().Id == Prefs.Get(LastActivityId, 0) ? (int)running.GetUserModel().timeLeft : -1;

    public override void Init()
    {
        if (Running?.GetConfig().Id == Prefs.Get(LastActivityId, 0)) FindGift();
        base.Init();
        EventManager.RegisterEvent<ActivityType>(ActivityManager.EVT_ACTIVITY_CLOSE, OnActivityClosed);
    }

    void FindGift() => CurrentGift = DiamondPayConfig.Current.GetPayItem(ProductAfter(Prefs.Get(PurchaseState, 0)));

    public override PromotionCheckResult CheckToOpen(PromotionCheckPoint point)
    {
        if (point != PromotionCheckPoint.MapScene) return default;
        if (CurrentGift == null && Running is { } running)
        {
            if (running.GetConfig().Id != Prefs.Get(LastActivityId, 0)) Begin(running.GetConfig().Id);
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

    bool ShowOfToday()
    {
        var today = string.Create(CultureInfo.InvariantCulture, $"{CurrentGift!.icon}{Clock.UtcNow:yyyy-MM-dd}");
        if (Prefs.Get(LastAutoPopupDate, "") == today || !ShowBox("AutoPop", true)) return false;
        Prefs.Set(LastAutoPopupDate, today);
        Prefs.Save();
        return true;
    }

    protected override void OnBought()
    {
        Prefs.Set(PurchaseState, Prefs.Get(PurchaseState, 0) + 1);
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

namespace Brisklume;

/// <summary>Why no film is offered.</summary>
public enum VideoAdsTrackHideEntryReason
{
    None, AdsNotOpen, NetworkNotReachable, LevelNotEnough, NotReady, Closed, HasPaid, GlobalCountEnough, CountEnough, Countdown,
    AllTaskComplete, TaskAnimationBlock, AddFiveNotFirstTime, InstallDayLimit, IsLowMemoryDevice,
}

/// <summary>Where a film is offered, and what becomes of that; reported by name.</summary>
public enum VideoAdsTrackSource { Task, TaskReward, BuildingSpeedUp, AddFive, LevelWin, EnergyBox }
public enum VideoAdsTrackAction { ShowEntry, HideEntry, ClickEntry, BeginPlay, PlayFailed, PlayComplete }

/// <summary>
/// Offers something for watching a film. What the film is worth belongs to the player, and is saved, as soon as he has seen it; it is shown
/// when the cinema is gone.
/// </summary>
public abstract class AdsButton : Component
{
    public VideoAdsTrackHideEntryReason hideReason { get; private set; }

    protected static UserModel? User => GameManager.Instance?.User;
    protected static VideoAdsConfig Config => VideoAdsConfig.Current;

    protected override void OnCreate() => Object.GetInChildren<Button>(inactive: true)!.Clicked += ShowAds;

    // ---- whether it is offered

    protected abstract VideoAdsTrackSource GetTrackSource();
    protected abstract bool CheckClosed();
    protected abstract int GetUnlockLevel();
    protected virtual bool CheckCountEnough(VideoAdsModel films) => false;
    protected virtual bool CheckColdDown(VideoAdsModel films) => false;
    protected virtual bool AllTaskComplete() => false;
    protected virtual bool CheckTaskAnimationBlock() => false;
    protected virtual bool CheckAddFiveNotFirstTime() => false;

    public virtual bool CheckVisible() => (hideReason = FindReason()) == VideoAdsTrackHideEntryReason.None;

    /// <summary>It is there while all rules allow it.</summary>
    public virtual void CheckVisibleAndSetActive()
    {
        Object.SetActive(CheckVisible());
        Track(Object.ActiveSelf ? VideoAdsTrackAction.ShowEntry : VideoAdsTrackAction.HideEntry);
    }

    void Track(VideoAdsTrackAction action) => Tracker.Track("ads", action, GetTrackSource(), hideReason);

    /// <summary>The first rule that is against it.</summary>
    VideoAdsTrackHideEntryReason FindReason()
    {
        if (Config.totalShowCountMax == 0 || User is not { videoAdsModel: var films } user || GoogleMobileAdsScript.instance is not { } cinema)
            return VideoAdsTrackHideEntryReason.AdsNotOpen;
        if (GameConfig.IsLowMemoryDevice()) return VideoAdsTrackHideEntryReason.IsLowMemoryDevice;
        if (!cinema.IsReachable) return VideoAdsTrackHideEntryReason.NetworkNotReachable;
        if (!cinema.CheckRewardBasedVideo()) return VideoAdsTrackHideEntryReason.NotReady;
        if (user.CurrMaxLevel + 1 < GetUnlockLevel()) return VideoAdsTrackHideEntryReason.LevelNotEnough;
        if (CheckClosed()) return VideoAdsTrackHideEntryReason.Closed;
        if (CheckPaid(user)) return VideoAdsTrackHideEntryReason.HasPaid;
        if (films.CheckUnlockLimit()) return VideoAdsTrackHideEntryReason.InstallDayLimit;
        if (films.remainCountTotal < 1) return VideoAdsTrackHideEntryReason.GlobalCountEnough;
        if (CheckCountEnough(films)) return VideoAdsTrackHideEntryReason.CountEnough;
        if (CheckColdDown(films)) return VideoAdsTrackHideEntryReason.Countdown;
        if (AllTaskComplete()) return VideoAdsTrackHideEntryReason.AllTaskComplete;
        if (CheckTaskAnimationBlock()) return VideoAdsTrackHideEntryReason.TaskAnimationBlock;
        return CheckAddFiveNotFirstTime() ? VideoAdsTrackHideEntryReason.AddFiveNotFirstTime : VideoAdsTrackHideEntryReason.None;
    }

    /// <summary>Who has bought something early is left alone.</summary>
    bool CheckPaid(UserModel user)
    {
        if (user.videoAdsModel.adsConfigIndex != 0) return Config.neadRecordPay && user.UserPaidBeforeLevel(GetUnlockLevel());
        return GetUnlockLevel() == VideoAdsConfig.UNLOCK_LEVEL ? user.adsPaid : user.adsPaid1;
    }

    // ---- watching

    public virtual void ShowAds()
    {
        if (GoogleMobileAdsScript.instance is { IsAdShowing: true }) return;
        Track(VideoAdsTrackAction.ClickEntry);
        if (CheckVisible() && GoogleMobileAdsScript.instance!.ShowRewardBasedVideo(Reward, ShowOver)) Track(VideoAdsTrackAction.BeginPlay);
        else ShowOver(AdEnd.Failed);
    }

    void Reward()
    {
        var user = User!;
        user.videoAdsModel.remainCountTotal--;
        Give(user);
        GameManager.Instance!.SaveData();
        Track(VideoAdsTrackAction.PlayComplete);
    }

    /// <summary>Counts the film, and gives the player what it is worth. That may be told so late that the button has gone with its box.</summary>
    protected abstract void Give(UserModel user);

    /// <summary>Shows what was given.</summary>
    protected virtual void ShowGift() { }

    /// <summary>The player left before the end, or there was no film.</summary>
    protected virtual void ShowNothing() { }

    void ShowOver(AdEnd end)
    {
        if (end == AdEnd.Failed)
        {
            Track(VideoAdsTrackAction.PlayFailed);
            PopupPanelManager.Current?.ShowNoVideoAdsBox();
        }
        // Its box may have gone with its scene.
        if (this.Alive() == null) return;
        if (end == AdEnd.Watched) ShowGift();
        else ShowNothing();
        CheckVisibleAndSetActive();
    }
}

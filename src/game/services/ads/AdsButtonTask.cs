using WqKit;

namespace Brisklume;

/// <summary>Coins for a film, as the last card in the list of tasks.</summary>
public class AdsButtonTask : AdsButton
{
    /// <summary>Raised when there are no more of these films today.</summary>
    public const string ADS_BUTTON_HIDE = "ADS_BUTTON_HIDE";

    /// <summary>It shows whatever its rules say.</summary>
    public static bool forceShow { get; set; }

    /// <summary>What the film brings.</summary>
    public Text coins;

    static AdsButtonTask() => Runner.Resetting += static () => forceShow = false;

    protected override void OnCreate()
    {
        base.OnCreate();
        coins.Content = "+" + StringUtil.FormatNum(Config.taskCoinsReward);
    }

    protected override VideoAdsTrackSource GetTrackSource() => VideoAdsTrackSource.Task;
    protected override int GetUnlockLevel() => Config.taskUnlockLevel;
    protected override bool CheckClosed() => Config.taskShowCountMax <= 0;
    protected override bool CheckCountEnough(VideoAdsModel films) => films.remainCountTask <= 0;
    protected override bool AllTaskComplete() => User!.GetTasks(TaskStatus.Active, TaskStatus.Build).Count == 0;
    protected override bool CheckTaskAnimationBlock() => User!.taskLastAndNewState.WillHasAnimation();

    public override bool CheckVisible() => base.CheckVisible() || forceShow;

    public override void CheckVisibleAndSetActive()
    {
        var shown = Object.ActiveSelf;
        base.CheckVisibleAndSetActive();
        if (shown && !Object.ActiveSelf) EventManager.ExecuteEvent(ADS_BUTTON_HIDE);
    }

    public override void ShowAds()
    {
        // The cards still move, or the list is about to close for the scene of a task.
        if (Object.GetInParents<MapUITask>() is null or { IsStill: true, ItemClicked: false }) base.ShowAds();
    }

    protected override void Give(UserModel user)
    {
        forceShow = false;
        user.videoAdsModel.remainCountTask--;
        // The box that shows them lets the counter go on.
        if (this.Alive() != null) UserInfo.Current.Alive()?.goldPropertyView.AddDelayInfo(float.MaxValue, Config.taskCoinsReward, true);
        user.AddCash(Config.taskCoinsReward, TrackGotSource.VideoAds);
    }

    protected override void ShowGift() => PopupPanelManager.Current?.ShowVideoAdsRewardBox();
}

/// <summary>The same once more, in the box that shows the coins of the one before.</summary>
public sealed class AdsButtonTaskReward : AdsButtonTask
{
    VideoAdsRewardBox Box => Object.GetInParents<VideoAdsRewardBox>()!;

    protected override VideoAdsTrackSource GetTrackSource() => VideoAdsTrackSource.TaskReward;
    protected override bool AllTaskComplete() => false;
    protected override bool CheckTaskAnimationBlock() => false;

    /// <summary>The coins that are there leave first.</summary>
    public override void ShowAds() => Box.RewardWatchAnother(base.ShowAds);

    protected override void ShowGift() => Box.DelayPlayCoinAnim();
    protected override void ShowNothing() => Box.Close();
}

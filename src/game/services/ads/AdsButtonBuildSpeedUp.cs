using System.Globalization;

namespace Brisklume;

/// <summary>For a film, something is built sooner.</summary>
public sealed class AdsButtonBuildSpeedUp : AdsButton
{
    /// <summary>How much sooner, or that nothing is left to pay.</summary>
    public Text gift;

    /// <summary>What is being built.</summary>
    [Runtime] public TaskInfo? taskInfo;

    protected override VideoAdsTrackSource GetTrackSource() => VideoAdsTrackSource.BuildingSpeedUp;
    protected override int GetUnlockLevel() => Config.buildingSpeedUpUnlockLevel;

    /// <summary>Nobody watches a film for what costs nothing.</summary>
    protected override bool CheckClosed() => Config.buildingSpeedUpCountMax <= 0 || taskInfo is not { FinishCost: > 0 };
    protected override bool CheckCountEnough(VideoAdsModel films) => films.remainCountBuildingSpeedUp <= 0;

    public override void CheckVisibleAndSetActive()
    {
        base.CheckVisibleAndSetActive();
        var hours = Config.buildingSpeedUpHours;
        gift.Content = taskInfo?.GetTimeLeft() <= Config.buildingSpeedUpSecs ? LangConfig.Current.GetLangByKey("timeSpeedUp.FREE")
            : "−" + LangConfig.Current.GetLangByKey(hours == 1 ? "timeDisplay.hour" : "timeDisplay.hours", hours.ToString(CultureInfo.InvariantCulture));
    }

    protected override void Give(UserModel user)
    {
        user.videoAdsModel.remainCountBuildingSpeedUp--;
        taskInfo!.SBuildTime -= Config.buildingSpeedUpSecs;
    }
}

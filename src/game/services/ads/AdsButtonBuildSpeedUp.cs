using System.Globalization;

namespace Brisklume;

/// <summary>For a film, something is built sooner.</summary>
public sealed class AdsButtonBuildSpeedUp : AdsButton
{
    /// <summary>How much sooner.</summary>
    public Text hours = null!;

    /// <summary>What is being built.</summary>
    [Runtime] public TaskInfo? taskInfo;

    protected override void OnCreate()
    {
        base.OnCreate();
        var saved = Config.buildingSpeedUpHours;
        hours.Content = "−" + LangConfig.Current.GetLangByKey(saved == 1 ? "timeDisplay.hour" : "timeDisplay.hours", saved.ToString(CultureInfo.InvariantCulture));
    }

    protected override int GetUnlockLevel() => Config.buildingSpeedUpUnlockLevel;
    /// <summary>Nobody watches a film for what costs nothing.</summary>
    protected override bool CheckClosed() => Config.buildingSpeedUpCountMax <= 0 || taskInfo is not { FinishCost: > 0 };
    protected override bool CheckCountEnough(VideoAdsModel films) => films.remainCountBuildingSpeedUp <= 0;

    protected override void Give(UserModel user)
    {
        user.videoAdsModel.remainCountBuildingSpeedUp--;
        taskInfo!.SBuildTime -= Config.buildingSpeedUpSecs;
    }
}

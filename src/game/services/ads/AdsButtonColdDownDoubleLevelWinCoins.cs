using System.Globalization;

namespace Brisklume;

/// <summary>More coins for a won level.</summary>
public sealed class AdsButtonColdDownDoubleLevelWinCoins : AdsButton
{
    /// <summary>How many times as many.</summary>
    public Text times;

    UILevelReward Screen => Object.GetInParents<UILevelReward>()!;

    protected override void OnCreate()
    {
        base.OnCreate();
        times.Content = $"×{(Config.levelWinCoinsTimes + 1).ToString(CultureInfo.InvariantCulture)}";
    }

    protected override VideoAdsTrackSource GetTrackSource() => VideoAdsTrackSource.LevelWin;
    protected override int GetUnlockLevel() => Config.LevelWinUnlockLevel;
    protected override bool CheckClosed() => Config.levelWinShowCountMax <= 0 || GameManager.Instance!.CurrLevelStatus is { IsBeachActivityLevel: true };
    protected override bool CheckCountEnough(VideoAdsModel films) => films.remainCountLevelWin <= 0;

    protected override void Give(UserModel user)
    {
        user.videoAdsModel.remainCountLevelWin--;
        Screen.DoubleCoins();
    }

    protected override void ShowGift() => Screen.CountCoinsUp();
}

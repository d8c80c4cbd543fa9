/*
 * Offers extra coins for a film on the reward screen of a won level. ShowAds notes the amount,
 * Give uses up one of the remaining films and pays, and ShowGift has the screen count the coins
 * up.
 */
using System.Globalization;

namespace Brisklume;

/// <summary>More coins for a won level.</summary>
public sealed class AdsButtonColdDownDoubleLevelWinCoins : AdsButton
{
    /// <summary>How many times as many.</summary>
    public Text times;

    /// <summary>What the film is worth, also when the level is gone.</summary>
    int _coins;

    UILevelReward Screen => Object.GetInParents<UILevelReward>()!;

    protected override void OnCreate()
    {
        base.OnCreate();
        // One above the configured number: 2 there shows X3.
        times.Content = string.Create(CultureInfo.InvariantCulture, $"X{Config.levelWinCoinsTimes + 1}");
    }

    protected override VideoAdsTrackSource GetTrackSource() => VideoAdsTrackSource.LevelWin;
    protected override int GetUnlockLevel() => Config.LevelWinUnlockLevel;
    protected override bool CheckClosed() => Config.levelWinShowCountMax <= 0 || GameManager.Instance!.CurrLevelStatus is { IsBeachActivityLevel: true };
    protected override bool CheckCountEnough(VideoAdsModel films) => films.remainCountLevelWin <= 0;

    public override void ShowAds()
    {
        // Read before the film starts, since Give can't ask the screen once the button is gone.
        _coins = Screen.MoreCoins;
        base.ShowAds();
    }

    protected override void Give(UserModel user)
    {
        user.videoAdsModel.remainCountLevelWin--;
        // The stored amount is paid only if the button is gone or DoubleCoins returns false; the
        // order keeps Screen from being looked up without a button.
        if (this.Alive() == null || !Screen.DoubleCoins()) user.AddCash(_coins, TrackGotSource.VideoAds);
    }

    protected override void ShowGift() => Screen.CountCoinsUp();
}

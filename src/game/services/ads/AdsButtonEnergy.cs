/*
 * Trades a film for one energy: Give changes the user's counts, while ShowGift only sends the item
 * flying.
 */
namespace Brisklume;

/// <summary>A life for a film.</summary>
public sealed class AdsButtonEnergy : AdsButton
{
    public FlyProp flyProp;

    protected override VideoAdsTrackSource GetTrackSource() => VideoAdsTrackSource.EnergyBox;
    protected override int GetUnlockLevel() => Config.energyUnlockLevel;
    protected override bool CheckClosed() => Config.energyShowCountMax <= 0;
    /// <summary>
    /// True means none are left, despite the name: when Give takes the count from 1 to 0, this
    /// turns true.
    /// </summary>
    protected override bool CheckCountEnough(VideoAdsModel films) => films.remainCountEnergy <= 0;

    protected override void Give(UserModel user)
    {
        user.videoAdsModel.remainCountEnergy--;
        user.EnergyStatus.AddEnergy(1, TrackGotSource.VideoAds, false);
    }

    protected override void ShowGift()
    {
        flyProp.item = new(SysteItemType.Energy, 0, 1);
        flyProp.Fly();
    }
}

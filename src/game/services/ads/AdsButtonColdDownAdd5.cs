namespace Brisklume;

/// <summary>Moves for a film, once in a level and once in a day.</summary>
public sealed class AdsButtonColdDownAdd5 : AdsButton
{
    protected override VideoAdsTrackSource GetTrackSource() => VideoAdsTrackSource.AddFive;
    protected override int GetUnlockLevel() => Config.AddFiveUnlockLevel;
    protected override bool CheckClosed() => !Config.addFiveAdsOpen;
    protected override bool CheckColdDown(VideoAdsModel films) => films.IsAdd5Cooling;
    protected override bool CheckAddFiveNotFirstTime() => LevelController.current.Alive()?.levelLog.addFiveStep > 0;

    /// <summary>Moves for a level that is over are no use, and cost no waiting.</summary>
    protected override void Give(UserModel user)
    {
        if (this.Alive() != null) user.videoAdsModel.ResetTimeAdd5();
    }

    protected override void ShowGift() => Object.GetInParents<AddFiveStep>()!.OnAdd5MovesAds();
}

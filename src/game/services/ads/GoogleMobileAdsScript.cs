namespace Brisklume;

/// <summary>What the game asks when it wants to show a film.</summary>
public sealed class GoogleMobileAdsScript : Component
{
    MAXManager _manager;

    public static GoogleMobileAdsScript? instance { get => field.Alive(); private set; }

    protected override void OnCreate()
    {
        instance = this;
        _manager = Object.GetOrAdd<MAXManager>();
    }

    protected override void OnUpdate() => GameManager.Instance?.User?.videoAdsModel.Refresh();

    public bool IsReachable => _manager.IsReachable;
    public bool IsShowing => _manager.IsShowing;
    public bool CheckRewardBasedVideo() => _manager.IsRewardedAdReady;

    /// <summary>False when there is no film. Otherwise the music pauses, <paramref name="reward"/> is called once if the film is seen to its end, and <paramref name="ended"/> when it is gone.</summary>
    public bool ShowRewardBasedVideo(Action reward, Action<AdEnd> ended)
    {
        if (!CheckRewardBasedVideo() || GameManager.Instance?.User is not { } user) return false;
        ScientificRevenueManager.SendKVPMsg(ScientificRevenueManager.KV_ADVIEWS, ++user.Ad_viewCount);
        SoundManager.StopBGMusic();
        _manager.ShowRewardedAd(() =>
        {
            reward();
            Analytics.LogEvent("rewarded_ad_MAX");
            AdjustHelper.PlayVideoAd();
        }, end =>
        {
            SoundManager.ResumeBGMusic();
            ended(end);
        });
        return true;
    }

    /// <summary>For who shows films between levels. The game's own cinema doesn't.</summary>
    public void ShowInterstitial()
    {
        if (!_manager.IsInterstitialReady) return;
        _manager.ShowInterstitial();
        Analytics.LogEvent("inter_ad_MAX");
    }

    /// <summary>For who shows banners below a level. The game's own cinema doesn't.</summary>
    public static void VisbileBanner(bool visible) => instance?._manager.ToggleBannerVisibility(visible);
}

using System.Collections;
using System.Globalization;

namespace Brisklume;

/// <summary>What the game asks when it wants to show a commercial, and what counts them.</summary>
public sealed class GoogleMobileAdsScript : Component
{
    /// <summary>As what they are counted.</summary>
    public const string AD_INTERISTIAL = "AD_INTERISTIAL", AD_BANNER = "AD_BANNERL", AD_REWARDED = "AD_REWARDED";

    const int LeastPause = 60;

    MAXManager _manager;

    /// <summary>When the last commercial came by itself, or the player was back last.</summary>
    DateTimeOffset focusStamp = Clock.Now;

    public static GoogleMobileAdsScript? instance { get => field.Alive(); private set; }

    protected override void OnCreate()
    {
        instance = this;
        _manager = Object.GetOrAdd<MAXManager>();
    }

    protected override void OnUpdate() => GameManager.Instance?.User?.videoAdsModel.Refresh();

    protected override void OnPause(bool paused)
    {
        if (!paused) StartRoutine(ShowAdsOnResume());
    }

    public bool IsReachable => _manager.IsReachable;

    /// <summary>Whether one covers the game.</summary>
    public bool IsAdShowing => _manager.IsShowing;
    public bool IsBannerShowing => _manager.IsBannerShowing;
    public bool CheckRewardBasedVideo() => _manager.IsRewardedAdReady;

    /// <summary>
    /// False when there is no film. Otherwise the music pauses, <paramref name="reward"/> is called once if the film is seen to its end, and
    /// <paramref name="ended"/> when it is gone; again, if the reward comes only then.
    /// </summary>
    public bool ShowRewardBasedVideo(Action reward, Action<AdEnd> ended)
    {
        if (!CheckRewardBasedVideo() || GameManager.Instance?.User is not { } user) return false;
        ScientificRevenueManager.SendKVPMsg(ScientificRevenueManager.KV_ADVIEWS, ++user.Ad_viewCount);
        var gone = false;
        _manager.ShowRewardedAd(() =>
        {
            reward();
            Analytics.LogEvent("rewarded_ad_MAX");
            AdjustHelper.PlayVideoAd();
            if (gone) ended(AdEnd.Watched);
        }, InSilence(end =>
        {
            gone = true;
            ended(end);
        }));
        return true;
    }

    static Action<AdEnd> InSilence(Action<AdEnd>? ended)
    {
        SoundManager.StopBGMusic();
        return end =>
        {
            SoundManager.ResumeBGMusic();
            ended?.Invoke(end);
        };
    }

    /// <summary>One that nobody has asked for. False when there is none, as in the game's own cinema; otherwise <paramref name="ended"/> is called when it is gone.</summary>
    public bool ShowInterstitial(Action? ended = null)
    {
        if (!_manager.IsInterstitialReady) return false;
        focusStamp = Clock.Now;
        _manager.ShowInterstitial(InSilence(_ => ended?.Invoke()));
        Analytics.LogEvent("inter_ad_MAX");
        return true;
    }

    /// <summary>Whoever comes back from another window sees one, but none soon after another, and none in the place of something that would be missed.</summary>
    IEnumerator ShowAdsOnResume()
    {
        yield return Wait.Seconds(0.1f);
        var interval = (int)(Clock.Now - focusStamp).TotalSeconds;
        focusStamp = Clock.Now;
        if (interval <= LeastPause || IsAdShowing || IsPlayerWatching || !ShowInterstitial()) yield break;
        Analytics.LogEvent("inter_ad_resume_new", (nameof(interval), interval));
    }

    static bool IsPlayerWatching => GameManager.Instance is not { isLaunched: true, isLauncherScene: false } || UIManager.IsCovered || TutorManager.isTutorAct ||
                                    TutorialManager.Current?.CurrTutorial != null || CutsceneManager.Current?.Has(CutsceneStartType.Block) == true;

    /// <summary>For who shows banners below a level. The game's own cinema doesn't, unless it has them in stock.</summary>
    public static void VisbileBanner(bool visible) => instance?._manager.ToggleBannerVisibility(visible);

    /// <summary>For the makers: shows one of this kind, whatever the game shows by itself, or takes away what stands there.</summary>
    public bool ShowOrHide(AdFormat format)
    {
        if (!_manager.Order(format)) return false;
        switch (format)
        {
            case AdFormat.Rewarded: return ShowRewardBasedVideo(static () => { }, static _ => { });
            case AdFormat.Interstitial: return ShowInterstitial();
            case AdFormat.RewardedInterstitial: _manager.ShowRewardedInterstitialAd(static () => { }, InSilence(null)); break;
            case AdFormat.Banner:
                var stood = IsBannerShowing;
                VisbileBanner(!stood);
                return IsBannerShowing != stood;
            case AdFormat.MRec: _manager.ToggleMRecVisibility(); break;
        }
        return true;
    }

    // ---- counting, for each day by itself

    const string DISABLE_ADS_KEY = "DISABLE_ADS_KEY", Impressions = "_IMP_", Clicks = "_CLICK_", CountedDay = "AD_DAY";

    /// <summary>So many from one player can't be meant.</summary>
    const int TooManyClicks = 3;

    static string TodayDesc() => Clock.Now.ToString("D", CultureInfo.CurrentCulture);
    static string GetCountry() => Device.Region;

    public static bool IsTodayAdsDisable(string adType) => Prefs.Get(DISABLE_ADS_KEY + adType + TodayDesc(), 0) == 1;

    public static void CountingAdsImpression(string adType)
    {
        Count(adType + Impressions);
        Analytics.LogEvent("ANA_ads_impresssion", ("ad_type", adType), ("date", TodayDesc()), ("uuid", Device.Id), ("region", GetCountry()));
    }

    public static void CountingAdsClick(string adType)
    {
        var count = Count(adType + Clicks);
        Tell("ANA_ads_click");
        if (count < TooManyClicks) return;
        Prefs.Set(DISABLE_ADS_KEY + adType + TodayDesc(), 1);
        Prefs.Save();
        Tell("ANA_ads_warning");
        if (adType == AD_BANNER) VisbileBanner(false);

        void Tell(string name) =>
            Analytics.LogEvent(name, ("ad_type", adType), ("date", TodayDesc()), (nameof(count), count), ("uuid", Device.Id), ("region", GetCountry()));
    }

    static int Count(string what)
    {
        var (today, last) = (TodayDesc(), Prefs.Get(CountedDay, ""));
        if (today != last) Forget(last);
        var count = Prefs.Get(what + today, 0) + 1;
        Prefs.Set(CountedDay, today);
        Prefs.Set(what + today, count);
        Prefs.Save();
        return count;
    }

    static void Forget(string day)
    {
        foreach (var type in (ReadOnlySpan<string>)[AD_INTERISTIAL, AD_BANNER, AD_REWARDED])
            foreach (var what in (ReadOnlySpan<string>)[type + Impressions, type + Clicks, DISABLE_ADS_KEY + type]) Prefs.Delete(what + day);
    }
}

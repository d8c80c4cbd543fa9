using WqKit;

namespace Brisklume;

/// <summary>How a show has ended.</summary>
public enum AdEnd { Watched, Left, Failed }

/// <summary>Keeps a commercial of each kind ready, and shows it.</summary>
public sealed class MAXManager : Component
{
    static readonly AdFormat[] Formats = Enum.GetValues<AdFormat>();

    AdPlatform? _platform;
    readonly int[] _retryAttempts = new int[Formats.Length];

    /// <summary>What stands below the game now.</summary>
    readonly HashSet<AdFormat> _standing = [];

    /// <summary>Who waits for the end of the film that covers the game; none while there is none.</summary>
    Action<AdEnd>? _ended;

    /// <summary>What the last film brings, until it has. Some platforms tell that only when the film is gone.</summary>
    Action? _reward;
    bool _rewarded;

    protected override void OnStart()
    {
        _platform = AssetUtility.InstantiatePrefab("Services/AdPlatform")?.Get<AdPlatform>();
        if (_platform == null) return;
        _platform.Object.SetParent(Object);
        _platform.Told += OnTold;
        _platform.Paid += static paid => Analytics.LogEvent("ad_revenue", (nameof(paid.Revenue), paid.Revenue), (nameof(paid.AdUnitIdentifier), paid.AdUnitIdentifier),
            ("Placement", paid.Placement), (nameof(paid.NetworkName), paid.NetworkName));
        foreach (var format in Formats) Reload(format);
    }

    public bool IsReachable => _platform is { NeedsNetwork: false } || NetworkStatus.IsConnectivity;

    /// <summary>Whether a film covers the game.</summary>
    public bool IsShowing => _ended != null;
    public bool IsBannerShowing => _standing.Contains(AdFormat.Banner);
    public bool IsRewardedAdReady => !IsShowing && IsReady(AdFormat.Rewarded);
    public bool IsInterstitialReady => !IsShowing && IsReady(AdFormat.Interstitial);

    bool IsReady(AdFormat format) => _platform?.IsReady(format) == true;

    /// <param name="reward">Called once, in the moment in which the film has been seen; with some platforms only when it is gone.</param>
    /// <param name="ended">Called once, whatever happens, when the film is gone.</param>
    public void ShowRewardedAd(Action reward, Action<AdEnd> ended) => Show(AdFormat.Rewarded, reward, ended);

    public void ShowInterstitial(Action<AdEnd> ended) => Show(AdFormat.Interstitial, null, ended);

    /// <summary>One that comes by itself, and still brings something.</summary>
    public void ShowRewardedInterstitialAd(Action reward, Action<AdEnd> ended) => Show(AdFormat.RewardedInterstitial, reward, ended);

    void Show(AdFormat format, Action? reward, Action<AdEnd> ended)
    {
        (_reward, _ended, _rewarded) = (reward, ended, false);
        _platform!.Show(format);
    }

    /// <summary>Whoever has clicked on banners too often sees none until tomorrow.</summary>
    public void ToggleBannerVisibility(bool visible)
    {
        if (visible != IsBannerShowing && !(visible && GoogleMobileAdsScript.IsTodayAdsDisable(GoogleMobileAdsScript.AD_BANNER))) Toggle(AdFormat.Banner);
    }

    public void ToggleMRecVisibility() => Toggle(AdFormat.MRec);

    void Toggle(AdFormat format)
    {
        if (_standing.Remove(format)) _platform!.Hide(format);
        else if (IsReady(format))
        {
            _standing.Add(format);
            _platform!.Show(format);
        }
    }

    /// <summary>For the makers: gets one, also of a kind that the game doesn't show by itself. What stands there already needs none.</summary>
    public bool Order(AdFormat format)
    {
        if (IsShowing) return false;
        if (!_standing.Contains(format) && !IsReady(format)) _platform?.Load(format);
        return _standing.Contains(format) || IsReady(format);
    }

    void OnTold(AdFormat format, AdNews news)
    {
        switch (news)
        {
            case AdNews.Loaded: _retryAttempts[(int)format] = 0; break;
            case AdNews.LoadFailed: LoadLater(format); break;
            case AdNews.Displayed when CountedAs(format) is { } type: GoogleMobileAdsScript.CountingAdsImpression(type); break;
            case AdNews.Clicked when CountedAs(format) is { } type: GoogleMobileAdsScript.CountingAdsClick(type); break;
            case AdNews.Rewarded when _reward is { } reward:
                (_reward, _rewarded) = (null, true);
                reward.Tell();
                break;
            case AdNews.DisplayFailed or AdNews.Hidden:
                if (AdPlatform.Stands(format)) _standing.Remove(format);
                else End(_rewarded ? AdEnd.Watched : news == AdNews.Hidden ? AdEnd.Left : AdEnd.Failed);
                Reload(format);
                break;
        }
    }

    static string? CountedAs(AdFormat format) => format switch
    {
        AdFormat.Rewarded => GoogleMobileAdsScript.AD_REWARDED,
        AdFormat.Interstitial => GoogleMobileAdsScript.AD_INTERISTIAL,
        AdFormat.Banner => GoogleMobileAdsScript.AD_BANNER,
        _ => null,
    };

    void End(AdEnd end)
    {
        var ended = _ended;
        _ended = null;
        if (end == AdEnd.Failed) _reward = null;
        ended?.Invoke(end);
    }

    void Reload(AdFormat format)
    {
        if (_platform!.Offers(format)) _platform.Load(format);
    }

    /// <summary>Every time twice as long, up to about a minute.</summary>
    void LoadLater(AdFormat format)
    {
        var attempts = ++_retryAttempts[(int)format];
        WqDebug.Log($"{format} ad failed to load");
        After(MathF.Pow(2, Math.Min(6, attempts)), () => Reload(format));
    }
}

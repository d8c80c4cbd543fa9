using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>How a show has ended.</summary>
public enum AdEnd { Watched, Left, Failed }

/// <summary>Keeps a film of each kind ready, and shows it.</summary>
public sealed class MAXManager : Component
{
    static readonly AdFormat[] Formats = Enum.GetValues<AdFormat>();

    AdPlatform? _platform;
    readonly int[] _retryAttempts = new int[Formats.Length];

    /// <summary>What a film brings, and who waits for its end; none while none is shown.</summary>
    Action? _reward;
    Action<AdEnd>? _ended;
    bool _rewarded;

    protected override void OnStart()
    {
        _platform = AssetUtility.InstantiatePrefab("Services/AdPlatform")?.Get<AdPlatform>();
        if (_platform == null) return;
        _platform.Object.SetParent(Object);
        _platform.Told += OnTold;
        _platform.Paid += static paid => Analytics.LogEvent("ad_revenue", (nameof(paid.Revenue), paid.Revenue), (nameof(paid.AdUnitIdentifier), paid.AdUnitIdentifier),
            ("Placement", paid.Placement), (nameof(paid.NetworkName), paid.NetworkName));
        foreach (var format in Formats)
            if (_platform.Offers(format)) _platform.Load(format);
    }

    public bool IsReachable => _platform is { NeedsNetwork: false } || NetworkStatus.IsConnectivity;
    public bool IsShowing => _ended != null;
    public bool IsRewardedAdReady => !IsShowing && _platform?.IsReady(AdFormat.Rewarded) == true;
    public bool IsInterstitialReady => _platform?.IsReady(AdFormat.Interstitial) == true;

    /// <param name="reward">Called once, in the moment in which the film has been seen.</param>
    /// <param name="ended">Called once, whatever happens, when the film is gone.</param>
    public void ShowRewardedAd(Action reward, Action<AdEnd> ended)
    {
        (_reward, _ended, _rewarded) = (reward, ended, false);
        _platform!.Show(AdFormat.Rewarded);
    }

    public void ShowInterstitial() => _platform?.Show(AdFormat.Interstitial);

    /// <summary>Whoever has clicked on banners three times sees none until tomorrow.</summary>
    public void ToggleBannerVisibility(bool visible)
    {
        if (_platform?.Offers(AdFormat.Banner) != true) return;
        if (visible && ClicksToday(AdFormat.Banner) < TooManyClicks) _platform.Show(AdFormat.Banner);
        else _platform.Hide(AdFormat.Banner);
    }

    void OnTold(AdFormat format, AdNews news)
    {
        switch (news)
        {
            case AdNews.Loaded: _retryAttempts[(int)format] = 0; break;
            case AdNews.LoadFailed: LoadLater(format); break;
            case AdNews.Clicked: CountClick(format); break;
            case AdNews.Rewarded when format == AdFormat.Rewarded && _reward is { } reward:
                (_reward, _rewarded) = (null, true);
                reward.Tell();
                break;
            case AdNews.DisplayFailed or AdNews.Hidden:
                _platform!.Load(format);
                if (format == AdFormat.Rewarded) End(_rewarded ? AdEnd.Watched : news == AdNews.Hidden ? AdEnd.Left : AdEnd.Failed);
                break;
        }
    }

    // ---- clicks: so many from one player that they can't be meant are told as such

    const int TooManyClicks = 3;

    static string Today => Clock.Now.ToString("yyyy-MM-dd ", CultureInfo.InvariantCulture);
    static string ClickKey(AdFormat format) => $"Ad_{format}_Clicks";

    /// <summary>The day stands before the number.</summary>
    static int ClicksToday(AdFormat format) =>
        Prefs.Get(ClickKey(format), "") is var saved && saved.StartsWith(Today, StringComparison.Ordinal) && int.TryParse(saved.AsSpan(Today.Length), CultureInfo.InvariantCulture, out var clicks) ? clicks : 0;

    void CountClick(AdFormat format)
    {
        var clicks = ClicksToday(format) + 1;
        Prefs.Set(ClickKey(format), string.Create(CultureInfo.InvariantCulture, $"{Today}{clicks}"));
        Prefs.Save();
        Analytics.LogEvent("ANA_ads_click", ("ad_type", format), ("count", clicks), ("region", Device.Region));
        if (clicks < TooManyClicks) return;
        Analytics.LogEvent("ANA_ads_warning", ("ad_type", format), ("count", clicks), ("region", Device.Region));
        if (format == AdFormat.Banner) ToggleBannerVisibility(false);
    }

    void End(AdEnd end)
    {
        var ended = _ended;
        (_reward, _ended) = (null, null);
        ended?.Invoke(end);
    }

    /// <summary>Every time twice as long, up to about a minute.</summary>
    void LoadLater(AdFormat format)
    {
        var attempts = ++_retryAttempts[(int)format];
        WqDebug.Log($"{format} ad failed to load");
        After(MathF.Pow(2, Math.Min(6, attempts)), () => _platform!.Load(format));
    }
}

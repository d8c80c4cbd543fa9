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

    void OnTold(AdFormat format, AdNews news)
    {
        switch (news)
        {
            case AdNews.Loaded: _retryAttempts[(int)format] = 0; break;
            case AdNews.LoadFailed: LoadLater(format); break;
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

namespace Brisklume;

/// <summary>What is watched for a gift, and what comes between two levels by itself.</summary>
public enum AdFormat { Rewarded, Interstitial }

/// <summary>What becomes of a film.</summary>
public enum AdNews { Loaded, LoadFailed, DisplayFailed, Rewarded, Hidden }

/// <summary>Who has the films. A component of the template "Services/AdPlatform", so that another one can take its place.</summary>
public abstract class AdPlatform : Component
{
    /// <summary>Every show ends with <see cref="AdNews.DisplayFailed"/> or <see cref="AdNews.Hidden"/>.</summary>
    public event Action<AdFormat, AdNews>? Told;

    protected void Tell(AdFormat format, AdNews news) => Told?.Invoke(format, news);

    /// <summary>Without a network there are no films.</summary>
    public abstract bool NeedsNetwork { get; }
    public abstract bool Offers(AdFormat format);
    public abstract void Load(AdFormat format);
    public abstract bool IsReady(AdFormat format);
    public abstract void Show(AdFormat format);
}

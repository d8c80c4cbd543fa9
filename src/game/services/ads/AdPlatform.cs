namespace Brisklume;

/// <summary>What is watched for a gift, what comes between two levels by itself, and what stands below a level.</summary>
public enum AdFormat { Rewarded, Interstitial, Banner }

/// <summary>What becomes of a film.</summary>
public enum AdNews { Loaded, LoadFailed, DisplayFailed, Clicked, Rewarded, Hidden }

/// <summary>What a film has earned, and who has paid for it.</summary>
public sealed record AdRevenue(double Revenue, string AdUnitIdentifier, string Placement, string NetworkName);

/// <summary>Who has the films. A component of the template "Services/AdPlatform", so that another one can take its place.</summary>
public abstract class AdPlatform : Component
{
    /// <summary>Every show ends with <see cref="AdNews.DisplayFailed"/> or <see cref="AdNews.Hidden"/>.</summary>
    public event Action<AdFormat, AdNews>? Told;
    public event Action<AdRevenue>? Paid;

    protected void Tell(AdFormat format, AdNews news) => Told?.Invoke(format, news);
    protected void TellPaid(AdRevenue revenue) => Paid?.Invoke(revenue);

    /// <summary>Without a network there are no films.</summary>
    public abstract bool NeedsNetwork { get; }
    public abstract bool Offers(AdFormat format);
    public abstract void Load(AdFormat format);
    public abstract bool IsReady(AdFormat format);
    public abstract void Show(AdFormat format);

    /// <summary>Only a banner waits for that.</summary>
    public virtual void Hide(AdFormat format) { }
}

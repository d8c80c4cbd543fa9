namespace Brisklume;

/// <summary>
/// What is watched for a gift; what comes by itself between two levels, with or without one; and what stands small below the game, as a
/// strip or a rectangle.
/// </summary>
public enum AdFormat { Rewarded, Interstitial, RewardedInterstitial, Banner, MRec }

/// <summary>What becomes of a film.</summary>
public enum AdNews { Loaded, LoadFailed, Displayed, DisplayFailed, Clicked, Rewarded, Hidden }

/// <summary>What a film has earned, and who has paid for it.</summary>
public sealed record AdRevenue(double Revenue, string AdUnitIdentifier, string Placement, string NetworkName);

/// <summary>Who has the films. A component of the template "Services/AdPlatform", so that another one can take its place.</summary>
public abstract class AdPlatform : Component
{
    /// <summary>Every show ends with <see cref="AdNews.DisplayFailed"/> or <see cref="AdNews.Hidden"/>. A reward may come even later.</summary>
    public event Action<AdFormat, AdNews>? Told;
    public event Action<AdRevenue>? Paid;

    protected void Tell(AdFormat format, AdNews news) => Told?.Invoke(format, news);
    protected void TellPaid(AdRevenue revenue) => Paid?.Invoke(revenue);

    /// <summary>Whether it stands below the game until it is taken away; all others cover it for a while.</summary>
    public static bool Stands(AdFormat format) => format is AdFormat.Banner or AdFormat.MRec;

    /// <summary>Without a network there are no films.</summary>
    public abstract bool NeedsNetwork { get; }

    /// <summary>Whether the game may show such films by its own rules, and keeps one ready.</summary>
    public abstract bool Offers(AdFormat format);
    public abstract void Load(AdFormat format);
    public abstract bool IsReady(AdFormat format);
    public abstract void Show(AdFormat format);

    /// <summary>Takes away what stands.</summary>
    public abstract void Hide(AdFormat format);
}

using System.Globalization;
using System.Net.NetworkInformation;

namespace Stage;

/// <summary>What the game may ask about the machine that it runs on, and its own place there.</summary>
public static class Device
{
    /// <summary>Tells this installation from others; made at random and kept.</summary>
    public static string Id
    {
        get
        {
            if (Prefs.Get("DeviceId", "") is { Length: > 0 } id) return id;
            id = Guid.NewGuid().ToString("N");
            Prefs.Set("DeviceId", id);
            Prefs.Save();
            return id;
        }
    }

    /// <summary>The game's own version, as in "1.4.2".</summary>
    public static string AppVersion { get; } = typeof(Device).Assembly.GetName().Version?.ToString(3) ?? "";

    /// <summary>English name of the country.</summary>
    public static string Region => RegionInfo.CurrentRegion.EnglishName;

    /// <summary>Whether it is connected to any network at all.</summary>
    public static bool HasNetwork => NetworkInterface.GetIsNetworkAvailable();

    /// <summary>English name of the system's language; Chinese with its script, as in "ChineseSimplified".</summary>
    public static string Language { get; set; } = SystemLanguage(CultureInfo.CurrentUICulture);

    public static string SystemLanguage(CultureInfo culture)
    {
        for (var c = culture; !c.Equals(CultureInfo.InvariantCulture); c = c.Parent)
            switch (c.Name)
            {
                case "zh-Hans": return "ChineseSimplified";
                case "zh-Hant": return "ChineseTraditional";
                case "zh": return "Chinese";
            }
        var name = culture.EnglishName;
        return name.IndexOf(" (", StringComparison.Ordinal) is var end and > 0 ? name[..end] : name;
    }
}

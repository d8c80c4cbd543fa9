using System.Globalization;

namespace Brisklume;

/// <summary>How a wishing tree grows with the taps of visitors; each map has its own.</summary>
public abstract class WishingTreeConfig
{
    protected abstract string ConfFileName { get; }

    public IReadOnlyList<WishingTreeConfigItem> items { get; private set; } = [];

    /// <summary>The rows cut the taps into ranges, one after the other from 1 on.</summary>
    public void Init()
    {
        var rows = new List<WishingTreeConfigItem>();
        ConfigTable.ForEach(ConfigTable.Read(ConfFileName, "WishingTreeConfig::Init"), "WishingTreeConfig::Init", (_, row) =>
        {
            var endless = !int.TryParse(row.GetString("MaxTaps", ""), NumberStyles.Integer, CultureInfo.InvariantCulture, out var max);
            var (version, perRibbon) = (row.GetInt("TreeVersion", 0), row.GetInt("TapsPerRibbon", 0));
            var last = rows.LastOrDefault();
            // A new form of the tree begins without ribbons.
            rows.Add(new(version, perRibbon, (last?.maxTaps ?? 0) + 1, endless ? int.MaxValue : max, last?.treeVersion == version ? last.realRibbonCountMin + last.Ribbons : 0));
        });
        items = rows;
    }

    /// <summary>The form that the tree has after so many taps; none beyond the last.</summary>
    public WishingTreeConfigItem? GetCurTreeConfigItem(int taps) => items.FirstOrDefault(item => item.maxTaps > taps);
}

/// <param name="realRibbonCountMin">The number of its first ribbon.</param>
public sealed record WishingTreeConfigItem(int treeVersion, int tapsPerRibbon, int minTaps, int maxTaps, int realRibbonCountMin)
{
    public int Ribbons => tapsPerRibbon == 0 ? 0 : (maxTaps - minTaps + 1) / tapsPerRibbon;

    /// <summary>The last ribbon that hangs there after so many taps.</summary>
    public int RibbonOf(int taps) => realRibbonCountMin + (tapsPerRibbon == 0 ? 0 : (taps - minTaps) / tapsPerRibbon);
}

public sealed class HouseWishTreeConfig : WishingTreeConfig
{
    public static HouseWishTreeConfig Current { get; } = new();
    protected override string ConfFileName => "WishingTreeConf";
}

public sealed class IslandWishTreeConfig : WishingTreeConfig
{
    public static IslandWishTreeConfig Current { get; } = new();
    protected override string ConfFileName => "IslandWishingTreeConf";
}

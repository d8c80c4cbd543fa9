using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>How a wishing tree grows with the taps of visitors; each map has its own.</summary>
[Unbuilt("the ribbons that hang on it")]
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
            var min = rows is [.., var last] ? last.maxTaps + 1 : 1;
            rows.Add(new(row.GetInt("TreeVersion", 0), row.GetInt("TapsPerRibbon", 0), min, endless ? int.MaxValue : max));
        });
        items = rows;
    }

    /// <summary>The form that the tree has after so many taps; none beyond the last.</summary>
    public WishingTreeConfigItem? GetCurTreeConfigItem(int taps) => items.FirstOrDefault(item => item.maxTaps > taps);
}

public sealed record WishingTreeConfigItem(int treeVersion, int tapsPerRibbon, int minTaps, int maxTaps);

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

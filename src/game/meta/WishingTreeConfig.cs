using WqKit;

namespace Brisklume;

/// <summary>The gifts of a wishing tree; each map has its own.</summary>
[Unbuilt("wishing trees")]
public abstract class WishingTreeConfig
{
    protected abstract string ConfFileName { get; }
    public WqJSONObject? Rows { get; private set; }

    public void Init() => Rows = ConfigTable.Read(ConfFileName, "WishingTreeConfig::Init");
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

[Unbuilt("visits to the player's wishing tree")]
public sealed class WishingTreeModel : CarriedDataModel
{
    public override string GetMainKey() => "visitsInfo";
    public override DataModelPriority GetPriority() => DataModelPriority.Middle;
}

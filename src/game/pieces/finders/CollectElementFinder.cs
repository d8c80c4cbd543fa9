namespace Brisklume;

/// <summary>A marked jelly also counts for the plain ones of its colour.</summary>
public sealed class CollectElementFinder(LevelModel lModel, bool confDynamicPriority) : CollectTargetFinder(lModel, confDynamicPriority)
{
    /// <summary>No hit collects these.</summary>
    public static readonly IReadOnlySet<ElementType> nonCollectableElements = new HashSet<ElementType> { ElementType.MusicNote };

    public override int GetCellPriority(CellModel cell, CellModel? fishCell)
    {
        if (cell is not { obstacle: null, element: { } element }) return Unwanted;

        var remain = GetRemainNum(ItemType.Element, (int)element.type, element.color);
        if (remain <= 0 && element.isMarkedJelly) remain = GetRemainNum(ItemType.Element, (int)ElementType.Jelly, element.color);
        return GetPriority(remain);
    }
}

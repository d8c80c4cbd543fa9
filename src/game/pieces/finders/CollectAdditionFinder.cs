/*
 * Rates a cell by how many of its addition's type the level still wants; any obstacle on it rules
 * it out.
 */
namespace Brisklume;

public sealed class CollectAdditionFinder(LevelModel lModel, bool confDynamicPriority) : CollectTargetFinder(lModel, confDynamicPriority)
{
    public override int GetCellPriority(CellModel cell, CellModel? fishCell) =>
        cell is { obstacle: null, addition: { } addition } ? GetPriority(GetRemainNum(ItemType.Addition, (int)addition.type, ElementColor.None)) : Unwanted;
}

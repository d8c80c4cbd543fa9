/*
 * Rates a cell by how many of its obstacle's type the level still wants, whatever the colour.
 */
namespace Brisklume;

public sealed class CollectObstacleFinder(LevelModel lModel, bool confDynamicPriority) : CollectTargetFinder(lModel, confDynamicPriority)
{
    public override int GetCellPriority(CellModel cell, CellModel? fishCell) =>
        cell.obstacle is { } obstacle ? GetPriority(GetRemainNum(ItemType.Obstacle, (int)obstacle.type, ElementColor.None)) : Unwanted;
}

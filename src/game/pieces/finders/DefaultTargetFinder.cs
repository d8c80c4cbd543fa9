namespace Brisklume;

/// <summary>Anything that is more than a plain piece.</summary>
public sealed class DefaultTargetFinder() : TargetFinder(DEFAULT_TARGET)
{
    public override int GetCellPriority(CellModel cell, CellModel? fishCell) =>
        cell.obstacle is { type: ObstacleType.Pretzel } || cell.element is { type: not (ElementType.Jelly or ElementType.FireWork) } ? Priority : Unwanted;
}

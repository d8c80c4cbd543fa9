namespace Brisklume;

/// <summary>Keys, as long as there are doors.</summary>
public sealed class DoorKeyFinder() : TargetFinder(DOOR_KEY)
{
    public override int GetCellPriority(CellModel cell, CellModel? fishCell) =>
        cell.element is { type: ElementType.Key } && Engine.Instance.grid.doorsSorted.Count > 0 ? Priority : Unwanted;
}

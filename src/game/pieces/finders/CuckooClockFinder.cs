namespace Brisklume;

/// <summary>Cuckoo clocks that are still to be collected; first those that one hit closes.</summary>
public sealed class CuckooClockFinder(LevelModel lModel) : TargetFinder(COLLECT_TARGET)
{
    public override int GetCellPriority(CellModel cell, CellModel? fishCell)
    {
        if (cell is not { obstacle: null, element: { type: ElementType.CuckooClock, hp: 1 or 2 } clock }) return Unwanted;
        if (lModel.CheckThenGetRemainNumOfTarget(ItemType.Element, (int)clock.type, clock.color) <= 0) return Unwanted;
        return clock.hp == 1 ? Priority + 1 : Priority;
    }
}

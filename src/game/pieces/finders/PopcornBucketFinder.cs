namespace Brisklume;

/// <summary>Buckets of popcorn, which is purple; a little less urgent while there are purple pieces.</summary>
public sealed class PopcornBucketFinder() : TargetFinder(COLLECT_TARGET)
{
    bool hasAnyPurpleElementOnBoard;

    public override void Setup() => hasAnyPurpleElementOnBoard = Engine.GetActiveCells(Engine.Instance.grid, IsPurple, false, 1) != null;

    static bool IsPurple(CellModel cell) => cell.element is { IsJellyOrMarkedJelly: true, color: ElementColor.Purple };

    public override int GetCellPriority(CellModel cell, CellModel? fishCell) =>
        cell.element is not { type: ElementType.PopcornBucket } ? Unwanted : hasAnyPurpleElementOnBoard ? Priority - 1 : Priority;
}

namespace Brisklume;

/// <summary>Rolls of red carpet; less urgent while there is carpet to clear. It is asked last, as its priority comes only with the first choice.</summary>
public sealed class RedCarpetRollsFinder : TargetFinder
{
    const int RED_CARPET_ROLLS_PRIORITY = 900, LessWithCarpet = 10;

    int _redCarpetCount;

    public override void Setup()
    {
        Priority = RED_CARPET_ROLLS_PRIORITY;
        _redCarpetCount = Engine.GetActiveCells(Engine.Instance.grid, RedCarpetModel.VerifyFilter, false, int.MaxValue)?.Length ?? 0;
    }

    public override int GetCellPriority(CellModel cell, CellModel? fishCell) =>
        cell.element is not { type: ElementType.RedCarpetRolls } ? Unwanted : _redCarpetCount > 0 ? Priority - LessWithCarpet : Priority;
}

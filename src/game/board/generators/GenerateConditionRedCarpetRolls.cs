namespace Brisklume;

/// <summary>Keeps carpet in supply: what is laid, and what the rolls on the board will lay.</summary>
public sealed class GenerateConditionRedCarpetRolls(int minOnBoard, bool stopsAtTarget, ItemGenerateCounter counter, ElementPrototypeHelper prototypes, LevelModel level) : IGenerateCondition
{
    /// <summary>So many cells one roll is reckoned to lay.</summary>
    public const int RED_CARPET_COUNT_OF_ROLL = 10;

    readonly ElementPrototype _rolls = prototypes.GetSharedPrototype(ElementType.RedCarpetRolls, ElementColor.None, 0, 1);

    /// <summary>Rolls that lay on the board when the round began.</summary>
    int _firstCount;

    public bool Setup(bool startDone, bool swapDone)
    {
        _firstCount = 0;
        foreach (var cell in new ActiveCellWalk(level.currGrid))
            if (ElementModel.VerifyRedCarpetRollsFilter(cell)) _firstCount++;
        return true;
    }

    public int GetPriority() => ItemGenerator.CON_RED_CARPET_ROLLS;

    public bool IsConditionMet()
    {
        var total = GetRedCarpetTotalCount();
        return total < minOnBoard && (!stopsAtTarget || total < GetTargetCount());
    }

    int GetRedCarpetTotalCount()
    {
        var total = (counter.InRound(_rolls) + _firstCount) * RED_CARPET_COUNT_OF_ROLL;
        foreach (var cell in new ActiveCellWalk(level.currGrid))
            if (cell.addition is { type: AdditionType.RedCarpet }) total++;
        return total;
    }

    int GetTargetCount() => Math.Max(0, level.CheckThenGetRemainNumOfTarget(ItemType.Addition, (int)AdditionType.RedCarpet, ElementColor.None));

    public ElementPrototype GenerateElementPrototype(GridPosition cell) => _rolls;
}

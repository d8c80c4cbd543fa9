namespace Brisklume;

// Counting what is collected.
public sealed partial class LevelModel
{
    public int GetTargetIndexByItem(ItemType type, int subType, ElementColor color)
    {
        for (var i = 0; i < targets.Count; i++)
            if (targets[i].EqualItem(type, subType, color)) return i;
        return -1;
    }

    /// <summary>Gifts, fish and bombs without a target of their own are pieces of their colour.</summary>
    int IndexFor(ItemType type, int subType, ElementColor color)
    {
        var index = GetTargetIndexByItem(type, subType, color);
        return index < 0 && type == ItemType.Element && (ElementType)subType is ElementType.Gift or ElementType.Fish or ElementType.Bomb
            ? GetTargetIndexByItem(ItemType.Element, (int)ElementType.Jelly, color) : index;
    }

    /// <summary>Counts one collected thing. The target that it counted for, or -1.</summary>
    public int TryAddElimItemToTargets(ItemType type, int subType, ElementColor color)
    {
        var index = IndexFor(type, subType, color);
        if (index >= 0) targets[index].AddNumElim(1);
        return index;
    }

    /// <summary>How many more of them the level needs; -1 when it doesn't ask for them.</summary>
    public int CheckThenGetRemainNumOfTarget(ItemType type, int subType, ElementColor color) =>
        IndexFor(type, subType, color) is >= 0 and var index ? targets[index].GetRemainNum() : -1;

    public bool TryAddReqItemToTargets(ItemType type, int subType, ElementColor color) => TryChangeReq(type, subType, color, 1);
    public bool TryReduceReqItemToTargets(ItemType type, int subType, ElementColor color) => TryChangeReq(type, subType, color, -1);

    /// <summary>A level that has been won asks for no more, whatever its bonus sets free.</summary>
    bool TryChangeReq(ItemType type, int subType, ElementColor color, int by)
    {
        if (LevelController.current.Alive() is { PlayStep: LevelPlayStep.JammingTime }) return false;
        if (GetTargetIndexByItem(type, subType, color) is not (>= 0 and var index) || !targets[index].isDynamic) return false;
        targets[index].AddNumReq(by);
        return true;
    }

    public int GetRemainTargetClimberNum() =>
        targets.Where(static t => t is { type: ItemType.Element, subType: (int)ElementType.Climber }).Sum(static t => t.GetRemainNum());

    /// <summary>What a target without a number finds on a board.</summary>
    static int CountTargetInGrid(TargetModel target, GridModel grid)
    {
        var cells = grid.AllCells();
        return target.type switch
        {
            ItemType.Collection => grid.collections.Count,
            ItemType.Element => CountElements(cells.Where(c => c.element is { } e && (int)e.type == target.subType && e.color == target.color), (ElementType)target.subType),
            ItemType.Addition => cells.Where(c => c.addition is { } a && (int)a.type == target.subType)
                .Sum(c => c.addition!.type == AdditionType.Tiles ? c.addition.hp : 1),
            ItemType.Obstacle => cells.Count(c => c.obstacle is { } o && (int)o.type == target.subType),
            ItemType.Jam => cells.Count(static c => c.CanJam),
            _ => 0,
        };
    }

    static int CountElements(IEnumerable<CellModel> cells, ElementType type) => type switch
    {
        ElementType.Umbrella or ElementType.Table or ElementType.Door => cells.Count(static c => c.element!.position == c.pos),
        ElementType.TrainCarriage => cells.Any() ? 1 : 0,
        ElementType.Waffle => cells.Sum(static c => c.element!.hp),
        _ => cells.Count(),
    };
}

using WqKit;

namespace Brisklume;

/// <summary>Advises the older generators whether one more piece of a kind may come, and rates for the robot what a hit would achieve.</summary>
public sealed class AI : Singleton<AI>
{
    LevelGenerateWeightModel? _levelGeneratorModels;

    /// <summary>The round in which the last music note came.</summary>
    int _lastMusicRound = -1;

    /// <summary>A new level: its weights, and no note yet.</summary>
    public void SetLevelGenerate(LevelGenerateWeightModel? levelGeneratorModels) => (_levelGeneratorModels, _lastMusicRound) = (levelGeneratorModels, -1);

    static LevelModel? Level => Engine.Instance.level;

    static IEnumerable<TargetModel> MusicTargets =>
        Level?.targets.Where(static t => t is { type: ItemType.Element, subType: (int)ElementType.MusicNote }) ?? [];

    /// <summary>Whether one more piece of the type may come: there is a limit to some, and to music notes one a round.</summary>
    public bool CanGenerateType(ElementType type)
    {
        if (_levelGeneratorModels == null)
        {
            WqDebug.LogError("AI:: _levelGeneratorModels is null");
            return true;
        }
        var max = _levelGeneratorModels.genTypeConfs.FirstOrDefault(c => c.type == type)?.maxIn ?? 0;
        if (type == ElementType.MusicNote)
        {
            var wanted = MusicTargets.Sum(static t => t.numReq - t.numElim);
            if (wanted <= 0 || _lastMusicRound == Engine.Instance.round.step) return false;
            max = Math.Min(max, wanted);
        }
        return max <= 0 || All(type).Count() < max;
    }

    static IEnumerable<ElementModel> All(ElementType type) =>
        Level?.currGrid?.AllCells().Where(cell => cell.element?.type == type && cell.element.position == cell.pos).Select(static cell => cell.element!) ?? [];

    /// <summary>Leaves weight only to the colours of music notes that are still needed. Whether there is one.</summary>
    public bool CanGenerateMusic(int[] colors)
    {
        Array.Clear(colors);
        if (_levelGeneratorModels == null)
        {
            WqDebug.LogError("AI:: _levelGeneratorModels is null");
            return false;
        }
        Span<int> needed = stackalloc int[3];
        foreach (var target in MusicTargets) Change(needed, (int)target.color, target.numReq - target.numElim);
        foreach (var note in All(ElementType.MusicNote)) Change(needed, note.subType, -1);
        var any = false;
        for (var i = 0; i < needed.Length; i++)
        {
            colors[i] = needed[i] > 0 ? 1000 : 0;
            any |= needed[i] > 0;
        }
        if (!any) WqDebug.LogError("music color is null.");
        return any;
    }

    /// <summary>Notes come in the first three colours only.</summary>
    static void Change(Span<int> needed, int color, int by)
    {
        if (color >= 1 && color <= needed.Length) needed[color - 1] += by;
    }

    public void RecodeCreate(ElementType type, int round)
    {
        if (type == ElementType.MusicNote) _lastMusicRound = round;
    }

    /// <summary>1 for something hidden, 2 an obstacle, 3 jam that spreads, 4 cotton candy, 5 a fly mob, 6 a target; 0 for nothing of it.</summary>
    public static int EstimateEliminateResult(IReadOnlyCollection<CellModel> cells, LevelModel level)
    {
        if (level.grids.Count == 0) return 0;
        var grid = level.grids[0];
        var sides = cells.SelectMany(c => Engine.SIDE_DIRECTIONS.Select(d => grid.GetCellByDirection(c.row, c.col, d)))
            .OfType<CellModel>().Where(c => c.eliminateable && !cells.Contains(c)).Distinct();
        var jam = cells.Count(static c => c is { hasJam: true, addition: not null });
        if (jam > 0 && jam < cells.Count) return 3;
        return cells.Select(c => Estimate(c, level, hit: true)).Concat(sides.Select(c => Estimate(c, level, hit: false))).FirstOrDefault(static e => e > 0);
    }

    static int Estimate(CellModel cell, LevelModel level, bool hit) => cell switch
    {
        { addition.hp: > 0, collectionModel: not null } => 1,
        { obstacle: not null } => 2,
        { element.isCottonCandy: true } => 4,
        { element.isFlyMob: true } => 5,
        { element: { } e } when hit && level.targets.Any(t => t.type == ItemType.Element && t.subType == (int)e.type && t.color == e.color) => 6,
        _ => 0,
    };
}

/*
 * Builds and holds the state of a level in play. The constructor turns a level's config and one of
 * its seeds into targets, boards and sources of new pieces, and makes the first board the current
 * one. From then on play goes through moves, whose setter keeps count and tells listeners, and
 * through the targets, from which isComplete is worked out. The order in the constructor matters,
 * since later steps read the targets and boards made by earlier ones.
 */
using WqKit;

namespace Brisklume;

/// <summary>A level while it is played: its targets, the boards of one of its seeds, the moves that are left, and where new pieces come from.</summary>
public sealed partial class LevelModel
{
    public const string MOVES_LESSTHAN_CLOCK = "Moves_Lessthan_Clock";
    public const string MOVES_VIEW_UPDATE_INSTANTLY = "Level_Moves_View_Update_Instantly";
    const int MostMoves = 99;
    const float MovesFactor = 1.5f;

    readonly List<ElementColor> flyMobCreateList = [];
    bool _movesLessThanMaxClockCount;

    /// <summary>Without a seed of that number the first one is played.</summary>
    public LevelModel(LevelConfig conf, int seedId)
    {
        id = conf.id;
        isShowDirection = conf.isShowDirection;
        keepBombsToNextBoard = conf.keepBombsToNextBoard;
        // The fraction is dropped, so 25 configured moves give 37. The field is set directly,
        // which tells no listener and adds nothing to costMoves.
        _moves = originalMoves = (int)(conf.moves * MovesFactor);
        targets = [.. conf.targets.Select(static t => new TargetModel(t))];
        mode = new(targets);

        if (conf.seeds is not { Count: > 0 } seeds) throw new InvalidDataException($"Level {id} has no seeds");
        // If several seeds share the number, the last of them wins. seedId then takes the number
        // of the seed really used, which may differ from the one asked for.
        var seed = seeds.LastOrDefault(s => s.seedId == seedId) ?? seeds[0];
        this.seedId = seed.seedId;
        if (seed.levelGenerator != null) levelGeneratorModels = new(seed.levelGenerator);
        AI.Instance?.SetLevelGenerate(levelGeneratorModels);
        foreach (var board in seed.grids) grids.Add(CreateGrid(board, seed));
        SetCurrentGrid(0);

        fishTargetModel = seed.fishTargetFinder == null ? null : new(seed.fishTargetFinder);
        // The manager receives this level half built: targets, boards and currGrid are there, but
        // generators, giftGenerator and confUnmatchColors are still null.
        itemGeneratorManager = ItemGeneratorManager.Create(seed.itemGeneratorManager, this);
        confUnmatchColors = seed.initUnmatchConf is { colorWeights.Count: > 0 } unmatch ? unmatch.colorWeights : null;
        generators = seed.generators?.ConvertAll(static g => new GeneratorModel(g));
        giftGenerator = generators?.LastOrDefault(static g => g.isGift);

        // Needs all the boards to exist, because a dynamic target asks for what lies on every one
        // of them: 3 on the first and 4 on the second add 7.
        foreach (var target in targets)
            if (target.isDynamic) target.AddNumReq(grids.Sum(g => CountTargetInGrid(target, g)));
        ListFlyMobs();
    }

    GridModel CreateGrid(GridConfig conf, SeedConfig seed)
    {
        var grid = GridModel.Create(conf);
        grid.level = this;
        grid.SetRandomCollection(seed.collR);
        grid.ResetCellCollections();
        return grid;
    }

    public int id { get; }
    public int seedId { get; }
    public bool isShowDirection { get; }
    public bool keepBombsToNextBoard { get; }
    public List<TargetModel> targets { get; }
    public LevelModeInfo mode { get; }
    public List<GridModel> grids { get; } = [];

    /// <summary>The board in play.</summary>
    public GridModel? currGrid { get; private set; }

    public ItemGeneratorManager? itemGeneratorManager { get; }

    /// <summary>The older form of generators.</summary>
    public List<GeneratorModel>? generators { get; }
    public GeneratorModel? giftGenerator { get; }
    public LevelGenerateWeightModel? levelGeneratorModels { get; }
    public FishTargetFinderModel? fishTargetModel { get; }

    /// <summary>How likely each colour is at the start; none when the generators' colours count.</summary>
    public IReadOnlyDictionary<ElementColor, int>? confUnmatchColors { get; }

    /// <summary>The largest count of the clocks on the board; -1 without any.</summary>
    public int maxClockCountDownNumber { get; set; } = -1;

    public int originalMoves { get; }

    /// <summary>So many have been made, whatever was won back.</summary>
    public int costMoves { get; private set; }

    public int moves
    {
        get => _moves;
        set
        {
            // Only the upper end is limited. With 97 moves left, a gain of 5 stops at 99.
            value = Math.Min(value, MostMoves);
            if (value == _moves) return;
            var less = value < _moves;
            // From 20 to 19 adds one; a later rise to 24 leaves costMoves as it is.
            if (less) costMoves += _moves - value;
            _moves = value;
            // A loss shows at once. A gain goes out only through the binder below.
            if (less) EventManager.ExecuteEvent(MOVES_VIEW_UPDATE_INSTANTLY, value);
            ModelBinder.OnPropChanged(nameof(ModelPropKey.LevelMoves), value);
            // Fires once per level, at the first change that leaves fewer moves than the largest
            // clock: with a clock of 10, at 9. Without clocks the limit is -1, which no count from
            // zero up falls below.
            if (_movesLessThanMaxClockCount || value >= maxClockCountDownNumber) return;
            _movesLessThanMaxClockCount = true;
            EventManager.ExecuteEvent(MOVES_LESSTHAN_CLOCK);
        }
    }
    int _moves;

    /// <summary>
    /// TrueForAll is true for an empty list, so without the count a level with no targets would be
    /// won at once.
    /// </summary>
    public bool isComplete => targets.Count > 0 && targets.TrueForAll(static t => t.isComplete);

    /// <summary>
    /// An index outside the list leaves the current board in place.
    /// </summary>
    public void SetCurrentGrid(int index)
    {
        if (index >= 0 && index < grids.Count) currGrid = grids[index];
    }

    public void CheatWin() => targets.ForEach(static t => t.SetCheatWin());

    /// <summary>The level scene ends.</summary>
    public void Release() => itemGeneratorManager?.Release();
}

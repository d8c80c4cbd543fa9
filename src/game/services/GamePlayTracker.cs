using System.Globalization;
using System.Text;
using WqKit;

namespace Brisklume;

/// <summary>
/// Records the level that is played: each settled board, and whatever the player does. All chance in it follows from one number, dealt
/// anew for each thing that he does, so whoever does the same again comes to the same boards. The last record stays until the next level.
/// </summary>
public sealed partial class GamePlayTracker
{
    public static GamePlayTracker Instance { get; private set; } = new();

    static GamePlayTracker() => Runner.Resetting += static () => Instance = new();

    /// <summary>Off while the makers try levels out.</summary>
    public bool active = true;

    bool _bTracking;
    int _roundId, _startRow, _startCol;
    double _startTimeStamp;

    public int Level { get; private set; }
    public int seedId { get; private set; }
    public int groudId { get; private set; }

    /// <summary>What all chance in this level follows from.</summary>
    public int Chance { get; private set; }

    /// <summary>A level counts as left until it ends otherwise.</summary>
    public GameResult Result { get; private set; }

    public int GridRangeRow { get; private set; }
    public int GridRangeCol { get; private set; }
    public List<GridStateItem> ReplayDataGridState { get; private set; } = [];
    public List<OperationItem> ReplayDataOperation { get; private set; } = [];

    static string File => Path.Combine(Folders.Data, "lastLevel.json");

    bool IsTracking => active && _bTracking;
    long Time => (long)((Clock.UnscaledTime - _startTimeStamp) * 1000);

    /// <summary>Called before the level's boards are filled, since that happens by chance, too.</summary>
    /// <param name="chance">That of a record that is to be played again.</param>
    public void StartTrackGamePlay(int level, int seed, int? chance = null)
    {
        _bTracking = active;
        if (!active) return;
        (Level, seedId, groudId, Chance) = (level, seed, GameConfig.Instance?.groupID ?? 0, chance ?? Rng.Range(0, int.MaxValue));
        (_roundId, _startTimeStamp, Result) = (0, Clock.UnscaledTime, GameResult.Quit);
        (ReplayDataGridState, ReplayDataOperation) = ([], []);
        DealChance();
    }

    /// <summary>Called before the player does something, so that nothing depends on how long he has thought about it.</summary>
    public void DealChance()
    {
        if (!IsTracking) return;
        var seed = HashOf(Chance, _roundId);
        Rng.Seed(seed);
        WqRandom.Randomize(~seed);
    }

    /// <summary>Seeds that lie beside each other begin alike. These don't.</summary>
    static int HashOf(int chance, int round)
    {
        var hash = (uint)chance + (uint)round * 0x9E3779B9;
        hash = (hash ^ hash >> 16) * 0x85EBCA6B;
        hash = (hash ^ hash >> 13) * 0xC2B2AE35;
        return (int)(hash ^ hash >> 16);
    }

    /// <summary>The board has come to rest.</summary>
    public void TrackGridState(GridModel? grid, LevelModel? level)
    {
        if (!IsTracking || grid == null) return;
        var range = grid.activeRange;
        (GridRangeRow, GridRangeCol, _startRow, _startCol) = (range.rowSpan, range.colSpan, range.minRow, range.minCol);
        ReplayDataGridState.Add(new(grid, level, ++_roundId, Time));
    }

    void Track(OperationType type, int row, int col, int otherRow = 0, int otherCol = 0, bool success = true, PropsType prop = PropsType.None) =>
        ReplayDataOperation.Add(new(type, row, col, otherRow, otherCol, success, ++_roundId, prop, Time));

    public void TrackExchangeOperation(CellModel from, CellModel to, bool success)
    {
        if (IsTracking) Track(OperationType.Swap, from.row - _startRow, from.col - _startCol, to.row - _startRow, to.col - _startCol, success);
    }

    public void TrackUsePropOperation(PropsType type, int row, int col)
    {
        if (!IsTracking) return;
        DealChance();
        Track(OperationType.Booster, row, col, prop: type);
    }

    /// <summary>A special piece was set off where it lies.</summary>
    public void TrackTap(CellModel cell)
    {
        if (!IsTracking) return;
        DealChance();
        Track(OperationType.Tap, cell.row - _startRow, cell.col - _startCol);
    }

    /// <summary>A special piece that the player has brought along takes its place.</summary>
    public void TrackPlaced(CellModel cell, BombType bomb, int order)
    {
        if (!IsTracking) return;
        DealChance();
        Track(OperationType.Placed, cell.row - _startRow, cell.col - _startCol, (int)bomb, order);
    }

    /// <summary>The player has got more moves after the last one.</summary>
    public void TrackMoves(int count)
    {
        if (!IsTracking) return;
        DealChance();
        Track(OperationType.Moves, count, 0);
    }

    /// <summary>The makers want the pieces to be dealt anew.</summary>
    public void TrackDealing()
    {
        if (!IsTracking) return;
        DealChance();
        Track(OperationType.Dealing, 0, 0);
    }

    /// <summary>They are dealt anew, for whatever reason.</summary>
    public void TrackShuffle()
    {
        if (IsTracking) Track(OperationType.Shuffle, 0, 0);
    }

    /// <summary>The level has ended. Its record is kept for whoever wants to see what happened.</summary>
    public void UploadGamePlayTrack(GameResult result)
    {
        if (!IsTracking) return;
        (_bTracking, Result) = (false, result);
        Log.Info($"Level {Level}: {Summary()}");
        // Not worth waiting for the disk.
        FileUtil.WriteAllText(File, WqJSON.Serialize(GetJSONData(), false));
    }

    /// <summary>Won or not, what was collected of each target, and how often the board was dealt anew.</summary>
    string Summary()
    {
        var text = new StringBuilder(Result == GameResult.Pass ? "1(" : "0(");
        if (ReplayDataGridState is [.., var last])
            foreach (var target in last.targets) text.Append(CultureInfo.InvariantCulture, $"{target.numElim}/{target.numReq} ; ");
        return text.Append(CultureInfo.InvariantCulture, $")({ReplayDataOperation.Count(static o => o.OperType == OperationType.Shuffle)})").ToString();
    }
}

/// <summary>What changed the board, or was meant to. The numbers are those of the record.</summary>
public enum OperationType { Swap = 1, Booster, Shuffle, Tap, Placed, Moves, Dealing }

/// <param name="roundId">Operations and boards are numbered together, in their order.</param>
/// <param name="time">Milliseconds since the level began.</param>
public readonly record struct OperationItem(OperationType OperType, int r1, int c1, int r2, int c2, bool success, int roundId, PropsType propIdx, long time);

public readonly record struct CollectionItem(int row, int col, int rowSpan, int colSpan, int type);

public readonly record struct TargetItem(ItemType type, int subType, ElementColor color, int numReq, int numElim);

/// <summary>A settled board: a word for each cell of what is in sight, the same for all that can be seen of it.</summary>
public sealed class GridStateItem
{
    public const int MAX_ROW = 9, MAX_COL = 12;

    public ulong[] State { get; } = new ulong[MAX_ROW * MAX_COL];
    public int roundId { get; init; }

    /// <summary>Milliseconds since the level began.</summary>
    public long time { get; init; }
    public List<CollectionItem> collection { get; } = [];
    public List<TargetItem> targets { get; } = [];

    /// <summary>Column and row of both cells of each possible swap.</summary>
    public List<(int Col, int Row)> swapable { get; } = [];

    public GridStateItem() { }

    public GridStateItem(GridModel grid, LevelModel? level, int round, long time)
    {
        (roundId, this.time) = (round, time);
        var range = grid.activeRange;
        for (var row = 0; row < Math.Min(range.rowSpan, MAX_ROW); row++)
            for (var col = 0; col < Math.Min(range.colSpan, MAX_COL); col++)
                if (grid.GetCellAt(range.minRow + row, range.minCol + col) is { available: true } cell) State[row * MAX_COL + col] = WordOf(cell);
        foreach (var thing in grid.collections) collection.Add(new(thing.row, thing.col, thing.rowSpan, thing.colSpan, (int)thing.type));
        if (level != null)
            foreach (var target in level.targets) targets.Add(new(target.type, target.subType, target.color, target.numReq, target.numElim));
        foreach (var pair in Engine.Instance.GetAllSwapablePairs(range) ?? [])
        {
            swapable.Add((pair.activeCell.col, pair.activeCell.row));
            swapable.Add((pair.passiveCell.col, pair.passiveCell.row));
        }
    }

    static ulong WordOf(CellModel cell)
    {
        var word = cell.collectionModel switch
        {
            { isCollected: true } => 1,
            { type: CollectionType.ToyUnicorn } => 3,
            { type: CollectionType.Mice } => 5,
            { type: CollectionType.Antique } => 7,
            _ => 1,
        };
        if (cell.HasConveyor) word |= 1 << 3;
        if (cell.addition is { type: AdditionType.IceLayer } ice) word |= ice.hp << 4;
        if (cell.obstacle is { } cover)
            word |= cover.type switch
            {
                ObstacleType.Pretzel => cover.hp << 6,
                ObstacleType.Container => cover.hp << 24,
                ObstacleType.Chain => 1 << 27,
                ObstacleType.IceBlock => cover.hp << 28,
                _ => 0,
            };
        if (cell.element is { } piece)
        {
            var kind = piece.type switch { ElementType.FireWork => 28, <= ElementType.MiceBox => (int)piece.type, _ => 0 };
            var hasLayers = piece.type is ElementType.Waffle or ElementType.AntiqueBox or ElementType.Stone or ElementType.MiceBox or ElementType.FireWork;
            word |= kind << 8 | (int)piece.color << 16 | (hasLayers ? piece.hp : piece.subType) << 20;
        }
        return (uint)word;
    }
}

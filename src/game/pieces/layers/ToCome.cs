using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>A layer that lies on a cell beneath its piece: ice, honey, dust, tiles or a red carpet.</summary>
[Unbuilt("its own file")]
public class AdditionModel : ItemModel
{
    /// <summary>The cell of a layer that was there from the start; none for those added during play.</summary>
    public CellModel? cellModel;

    public AdditionType type { get; }

    /// <summary>Conveyor belts take it along with the piece.</summary>
    public bool IsConvey { get; set; }

    public bool IsHoney => type == AdditionType.Honey;
    public bool IsIceLayer => type == AdditionType.IceLayer;
    public bool IsTiles => type == AdditionType.Tiles;
    public bool IsRedCarpet => type == AdditionType.RedCarpet;

    /// <summary>The template of its view.</summary>
    public virtual string ResPath => "Level/Additions/SpineAddition";

    protected AdditionModel(AdditionType type, int hp, int rowSpan, int colSpan)
    {
        this.type = type;
        SetSize(rowSpan, colSpan);
        maxHp = GameConfig.GetMaxHP(type);
        name = type.ToString();
        InitProperties();
        StartWithHp(hp);
    }

    protected virtual void InitProperties()
    {
        IsConvey = type is AdditionType.IceLayer or AdditionType.Tiles;
        Set(Trait.ElimOnUpDead, IsConvey);
    }

    public override bool CanUseProp(PropsType prop) => prop == PropsType.Spoon && isElimOnUpDead && !isSteady && !isDead;

    public override string ToString() => $"{name}:{row}_{col}";

    public static class Factory
    {
        public static AdditionModel? Create(AdditionConfig conf) => Create(conf.type, conf.hp, conf.rowSpan, conf.colSpan);

        public static AdditionModel? Create(AdditionType type, int hp, int rowSpan = 1, int colSpan = 1) => type switch
        {
            AdditionType.IceLayer or AdditionType.Honey or AdditionType.Cloud or AdditionType.Tiles => new AdditionModel(type, hp, rowSpan, colSpan),
            AdditionType.RedCarpet => new RedCarpetModel(hp, rowSpan, colSpan),
            _ => null,
        };
    }
}

/// <summary>A piece of red carpet: crushed when the piece above it dies, left behind by conveyor belts.</summary>
[Unbuilt("its own file")]
public sealed class RedCarpetModel(int hp, int rowSpan, int colSpan) : AdditionModel(AdditionType.RedCarpet, hp, rowSpan, colSpan)
{
    public override string ResPath => "Level/Additions/RedCarpetAddition";

    protected override void InitProperties() => Set(Trait.ElimOnUpDead, true);

    public static bool VerifyFilter(CellModel cell) => cell.addition is { IsRedCarpet: true };
}

/// <summary>How many of a level's possible collections of one kind and size are hidden.</summary>
[Unbuilt("its own file")]
public sealed record CollectRandomConfigUnit(CollectionType type, int rowSpan, int colSpan, int numInConf)
{
    /// <summary>From a name such as "ToyDuck_2_1"; none when it doesn't begin with a kind of collection.</summary>
    public static CollectRandomConfigUnit? ParseConf(string key, int count)
    {
        var parts = key.Split('_');
        if (!Enum.TryParse(parts[0], true, out CollectionType type) || !Enum.IsDefined(type)) return null;
        return new(type, Span(1), Span(2), count);

        int Span(int part) => part < parts.Length && int.TryParse(parts[part], NumberStyles.Integer, CultureInfo.InvariantCulture, out var cells) ? cells : 0;
    }
}

/// <summary>Which of a level's possible collections are hidden this time.</summary>
[Unbuilt("its own file")]
public sealed class CollectRandomConfig
{
    /// <summary>The count for each kind and size, by the names as read.</summary>
    public readonly Dictionary<string, int> collNumConf = [];

    public readonly List<CollectRandomConfigUnit> confList = [];

    /// <summary>The bottom left cells of those to place when no choice fits, or none.</summary>
    public HashSet<GridPosition>? presetCollR;

    /// <summary>Reads its members of a level's seed.</summary>
    public void ParseJson(WqJSONObject seed)
    {
        var counts = seed.Get("collR");
        if (counts?.dict is { } members)
            foreach (var (name, count) in members) Add(name, count);
        // An entry of a list has one member; further ones don't count.
        foreach (var entry in counts?.list ?? [])
            foreach (var (name, count) in entry?.dict?.Take(1) ?? []) Add(name, count);

        if (seed.Get("presetCollR")?.list is not { } places) return;
        presetCollR = [];
        for (var i = 0; i + 1 < places.Count; i += 2) presetCollR.Add(new(places[i]!.i, places[i + 1]!.i));
    }

    void Add(string name, WqJSONObject? count)
    {
        if (collNumConf.ContainsKey(name) || CollectRandomConfigUnit.ParseConf(name, count?.i ?? 0) is not { } unit)
        {
            WqDebug.LogError($"CollectRandomConfig: '{name}' is left out, as it stands there twice or names no collection.");
            return;
        }
        collNumConf.Add(name, unit.numInConf);
        confList.Add(unit);
    }

    /// <summary>The members that go into a level's seed; none when there is nothing to say.</summary>
    public WqJSONObject? GetJsonData()
    {
        if (collNumConf.Count == 0 && presetCollR == null) return null;

        var counts = WqJSONObject.CreateList();
        foreach (var (name, count) in collNumConf)
        {
            var entry = WqJSONObject.CreateDict();
            entry.Add(name, count);
            counts.Add(entry);
        }
        var json = WqJSONObject.CreateDict();
        json.Add("collR", counts);
        if (presetCollR == null) return json;

        var places = WqJSONObject.CreateList();
        foreach (var place in presetCollR)
        {
            places.Add(place.row);
            places.Add(place.col);
        }
        json.Add("presetCollR", places);
        return json;
    }
}

/// <summary>A picture hidden under a rectangle of cells; it is collected once nothing covers it any more.</summary>
[Unbuilt("its own file")]
public sealed class CollectionModel
{
    public string name = "";

    /// <summary>Its target was told; it only still flies there.</summary>
    public bool isCollected;

    public readonly CollectionConfig conf;

    /// <summary>The cells that still hide it.</summary>
    public readonly HashSet<GridPosition> cellPos = [];

    /// <summary>The bottom left cell. Conveyor belts and mice change it.</summary>
    public int row, col;

    CollectionModel(CollectionConfig conf)
    {
        this.conf = conf;
        (row, col) = (conf.row, conf.col);
        SetName();
    }

    public CollectionType type => conf.type;
    public Vector2 dir => conf.dir;
    public int rowSpan => conf.rowSpan;
    public int colSpan => conf.colSpan;
    public OccurrenceType occurrence => conf.occurrence;
    public GridPosition pos => new(row, col);

    /// <summary>None when the rectangle reaches beyond the board.</summary>
    public static CollectionModel? Create(CollectionConfig conf, IReadOnlyList<IReadOnlyList<CellModel?>> cells)
    {
        var made = new CollectionModel(conf);
        for (var row = conf.row; row < conf.row + conf.rowSpan; row++)
            for (var col = conf.col; col < conf.col + conf.colSpan; col++)
            {
                if ((uint)row >= (uint)cells.Count || (uint)col >= (uint)cells[row].Count || cells[row][col] is not { } cell)
                {
                    WqDebug.LogError($"{made.name} is left out: there is no cell at {row}_{col} to hide it.");
                    return null;
                }
                if (made.IsHiddenBy(cell)) made.cellPos.Add(cell.pos);
            }
        return made;
    }

    bool IsHiddenBy(CellModel cell) => type switch
    {
        CollectionType.ToyUnicorn or CollectionType.ToyDuck => cell.HasAddition,
        CollectionType.Antique => cell.element is { isAntiqueBox: true },
        _ => false,
    };

    /// <summary>A cell lost what lay over it. Tells whether nothing hides the collection now.</summary>
    public bool CleanAddition(CellModel? cell)
    {
        if (cell == null) return false;

        cellPos.Remove(cell.pos);
        return cellPos.Count == 0 && type is CollectionType.ToyUnicorn or CollectionType.ToyDuck or CollectionType.Antique;
    }

    /// <summary>To call after a conveyor belt moved it.</summary>
    public void RefreshName()
    {
        SetName();
        if (type != CollectionType.Antique) return;
        cellPos.Clear();
        cellPos.Add(pos);
    }

    void SetName() => name = $"Collection.{row}_{col}";

    /// <summary>The name of its picture, or none.</summary>
    public string? GetResource() => type switch
    {
        CollectionType.ToyUnicorn or CollectionType.ToyDuck or CollectionType.Mice => type.ToString(),
        CollectionType.Antique => "SpineAntique",
        _ => null,
    };
}

/// <summary>What a conveyor belt does in one cell.</summary>
[Unbuilt("its own file")]
public sealed class Conveyor
{
    /// <summary>The number of its belt; -1 until there are belts.</summary>
    public int id = -1;

    /// <summary>The step to the next cell, and the one by which things come here.</summary>
    public readonly Vector2 outDirection, inDirection;

    /// <summary>Above 0, things leave here to come out where the other number is the same.</summary>
    public readonly int teleInId, teleOutId;

    public Conveyor(Vector2 outDirection, Vector2 inDirection, int teleInId, int teleOutId) =>
        (this.outDirection, this.inDirection, this.teleInId, this.teleOutId) = (outDirection, inDirection, teleInId, teleOutId);

    public Conveyor(ConveyorConfig conf) : this(conf.outDirection, conf.inDirection, conf.teleInId, conf.teleOutId) { }

    public GridPosition pos { get; private set; }

    /// <summary>At this end the belt passes under a neighbouring conveyor.</summary>
    public bool isLowered { get; set; }

    public bool isTeleIn => teleInId > 0;
    public bool isTeleOut => teleOutId > 0;
    public bool HasTele => isTeleIn || isTeleOut;
    public bool isTurn => Vector2.DistanceSquared(outDirection, inDirection) >= 1e-10f;

    /// <summary>Turns right, as from up to the right.</summary>
    public bool isClockWise => outDirection.X * inDirection.Y - outDirection.Y * inDirection.X > 0;

    /// <summary>Things come and go by one of the four sides; others would never arrive.</summary>
    public bool CanCarry => IsSide(outDirection) && IsSide(inDirection);

    static bool IsSide(Vector2 step) => DirectionUtil.v2ToDir(step) is >= Direction.Up and <= Direction.Right;

    public void SetPosition(int row, int col) => pos = new(row, col);

    /// <summary>The name of its template.</summary>
    public static string GetConveyorViewResource(bool isTurn) => isTurn ? "ConveyorTurn" : "ConveyorForward";

    public override string ToString() => $"[Conveyor: outd:{outDirection} ind:{inDirection} teleId:{teleInId}]";
}

/// <summary>A closed loop of cells that moves on what lies there.</summary>
[Unbuilt("its own file")]
public sealed class ConveyorBelt
{
    bool? _canCarry;

    /// <summary>Each hands on to the next, and the last to the first.</summary>
    public readonly List<CellModel> conveyorCells = [];

    /// <summary>Some of it lies where the game is played now.</summary>
    public bool isActive { get; private set; } = true;

    public void RefreshActive(GridModel grid)
    {
        if (conveyorCells.Count > 0) isActive = CanCarry() && conveyorCells.Exists(grid.IsActiveCell);
    }

    /// <summary>A belt with a cell from which nothing could arrive never runs.</summary>
    bool CanCarry()
    {
        if (_canCarry is { } known) return known;

        var stuck = conveyorCells.Find(static cell => cell.conveyor is not { CanCarry: true });
        if (stuck != null) WqDebug.LogError($"The conveyor belt at {stuck.pos} stands still: it leads to no side there.");
        return (_canCarry = stuck == null).Value;
    }
}

/// <summary>Says which cells are joined into one smooth shape, and draws its corners.</summary>
[Unbuilt("its own file")]
public abstract class CornerItemChecker(GridModel grid)
{
    protected readonly GridModel grid = grid;

    public abstract bool VerifyCornerItem(int row, int col);

    /// <summary>The picture of a corner, by which of the four cells around it are filled.</summary>
    public abstract SceneObject? CreateCornerItem(int id);

    /// <summary>The pieces that are drawn so.</summary>
    public abstract ElementType BundleType { get; }
}

/// <summary>
/// Which corners a layer shows that is drawn around the corners of cells instead of cell by cell. The corner (row, col) is
/// the lower left one of that cell.
/// </summary>
[Unbuilt("its own file")]
public sealed class CornerItemGridModel(CornerItemChecker itemChecker)
{
    const int AboveLeft = 1, AboveRight = 2, BelowLeft = 4, BelowRight = 8;

    /// <summary>For each corner with something to show, the filled cells around it.</summary>
    public readonly Dictionary<GridPosition, int> cornerItemID = [];

    public CornerItemChecker itemChecker { get; } = itemChecker;

    /// <summary>0 where there is nothing to show.</summary>
    public int GetItemID(GridPosition corner) => cornerItemID.GetValueOrDefault(corner);

    /// <summary>A single cell's outer corner, or nothing.</summary>
    public static bool isIdAngle(int id) => (id & (id - 1)) == 0;

    /// <summary>Looks again at all corners of the cells in a range.</summary>
    public void Refresh(GridRange range)
    {
        for (var row = range.minRow; row <= range.maxRow + 1; row++)
            for (var col = range.minCol; col <= range.maxCol + 1; col++)
                if (Look(row, col) is not 0 and var id) cornerItemID[new(row, col)] = id;
                else cornerItemID.Remove(new(row, col));
    }

    int Look(int row, int col) =>
        (itemChecker.VerifyCornerItem(row, col - 1) ? AboveLeft : 0) | (itemChecker.VerifyCornerItem(row, col) ? AboveRight : 0) |
        (itemChecker.VerifyCornerItem(row - 1, col - 1) ? BelowLeft : 0) | (itemChecker.VerifyCornerItem(row - 1, col) ? BelowRight : 0);
}

/// <summary>Hangs over 3 x 3 cells. What lies under it while it is closed can't be swapped, aimed at or shuffled.</summary>
[Unbuilt("its own file")]
public sealed class CurtainModel : ItemModel
{
    const int Span = 3;

    /// <summary>From the moment on in which it begins to open, until it begins to close.</summary>
    public bool isOpen;

    public CurtainModel(CurtainConfig conf, int row, int col)
    {
        name = "Curtain";
        isOpen = conf.isOpen;
        SetPosition(row, col);
        SetSize(Span, Span);
    }
}

/// <summary>A rug under a cell; it gives its colour to the piece above it after every move.</summary>
[Unbuilt("its own file")]
public sealed class DyeRug(DyeRugConfig conf)
{
    public GridPosition pos { get; private set; }
    public ElementColor color { get; } = conf.color;

    public void SetPosition(int row, int col) => pos = new(row, col);

    public override string ToString() => $"[DyeRug pos:{pos} color:{color}]";
}

/// <summary>Cotton candy runs together into one foam.</summary>
[Unbuilt("its own file")]
public sealed class FoamCornerItemChecker(GridModel grid) : CornerItemChecker(grid)
{
    public override bool VerifyCornerItem(int row, int col) => grid.GetActiveCellAt(row, col)?.element is { isCottonCandy: true };

    public override SceneObject? CreateCornerItem(int id) => AssetUtility.InstantiatePrefab($"Level/Foam/Foam{id}");

    public override ElementType BundleType => ElementType.CottonCandy;
}

/// <summary>Stands beside the board and can push a bubble into the cell before it.</summary>
[Unbuilt("its own file")]
public sealed class OutBubbleNozzleModel : ItemModel
{
    public readonly Vector2 direction;

    public OutBubbleNozzleModel(OutBubbleNozzleConfig conf)
    {
        SetPosition(conf.row, conf.col);
        direction = conf.direction;
        name = $"OutBubbleNozzle:{row}_{col}";
    }

    public GridPosition targetPos => new(row + (int)direction.Y, col + (int)direction.X);

    public override string ToString() => name;
}

[Unbuilt("toy trains")]
public sealed class ToyTrainModel(GridModel grid)
{
    public readonly List<CellModel> trainTracks = [.. grid.cells.SelectMany(static row => row).OfType<CellModel>().Where(static cell => cell.HasRoadNode)];
}

/*
 * Holds a board as a level file describes it, and converts it from JSON and back. The JSON
 * constructor reads plain numbers and the board's own collections first, then walls and cells; the
 * cells add further collections, nozzles and camera points to the same object. If no cell names a
 * camera point, one is made at the centre. GetJsonData leaves out numbers that reading would fill
 * in anyway, and gives nozzles and camera points no key of their own, as reading takes them from
 * the cells.
 */
using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>Kept for level files alone.</summary>
public enum CameraTrackType { None, First, Last, TargetCompelete }

/// <summary>A board, as a level has it. Rows are counted from the lower one.</summary>
public sealed class GridConfig
{
    /// <summary>
    /// Used for reading and writing alike: a count equal to its default is not written, and a
    /// missing one is read as the default. Changing a number here therefore changes every level
    /// file that lacks the key.
    /// </summary>
    const int DefaultCameraRows = 9, DefaultCameraCols = 12;

    public int id;

    /// <summary>Kept for level files alone: cells are counted from 0, wherever a board begins.</summary>
    public int startRow, startCol;

    public int rowSpan, colSpan;
    public List<CollectionConfig> collections = [];
    public List<OutBubbleNozzleConfig> outBubbleNozzles = [];
    public int maxActiveBubbleNum, maxActiveFlyMobNum, maxHoneyNum;

    /// <summary>So many cells are seen at once.</summary>
    public int cameraRowCount, cameraColCount;

    /// <summary>The points that the camera passes before the level begins: "1|-2|3", stopping at the negative ones.</summary>
    public string cameraMoveSequenceLevelBegin = "";

    public CameraTrackType cameraTrackType;
    public int backLines;

    /// <summary>By row and column; none for a hole.</summary>
    public CellConfig?[][] cells = [];

    /// <summary>Walls by the doubled row and column of their middle.</summary>
    public MultiKeyDictionary<int, int, BorderConfig> borders = [];

    /// <summary>The camera's points by their numbers. There is always one.</summary>
    public Dictionary<int, GridCameraPointConfig> gridTargets = [];

    /// <summary>
    /// Leaves spans and counts at 0 and gridTargets empty, since the centre point is added by the
    /// JSON constructor.
    /// </summary>
    public GridConfig() { }

    /// <exception cref="KeyNotFoundException">It lacks what every board has.</exception>
    public GridConfig(WqJSONObject json)
    {
        var members = json.dict!;
        id = members["id"]!.i;
        (startRow, startCol) = (members["startRow"]!.i, members["startCol"]!.i);
        (rowSpan, colSpan) = (members["rowSpan"]!.i, members["colSpan"]!.i);
        // Must come before ParseCells: this replaces the whole list, while the cells append to it.
        ParseCollection(json);
        maxActiveBubbleNum = json.GetInt("maxActiveBubbleNum", 0);
        maxActiveFlyMobNum = json.GetInt("maxActiveFlyMobNum", 0);
        cameraRowCount = json.GetInt("cameraRowCount", DefaultCameraRows);
        cameraColCount = json.GetInt("cameraColCount", DefaultCameraCols);
        maxHoneyNum = json.GetInt("maxHoneyNum", 0);
        cameraMoveSequenceLevelBegin = json.GetString("cameraMoveSequenceLevelBegin", "");
        cameraTrackType = (CameraTrackType)json.GetInt("cameraTrackType", 0);
        backLines = json.GetInt("backLines", 0);
        ParseBorders(json);
        ParseCells(members["cells"]!.list!);
        // Has to wait for the cells, which may bring camera points of their own.
        if (gridTargets.Count == 0) AddCentreTarget();
    }

    /// <summary>
    /// These entries get row and column -1, as they belong to no cell. Whatever the list held
    /// before is dropped, and a missing key gives an empty list.
    /// </summary>
    public void ParseCollection(WqJSONObject json) =>
        collections = [.. (json.Get("collections")?.list ?? []).Select(static c => new CollectionConfig(c!, -1, -1))];

    void ParseBorders(WqJSONObject json)
    {
        foreach (var (key1, row) in json.Get("borders")?.dict ?? [])
        {
            // Relies on the indexer giving a map for a key that is not there yet, since borders
            // starts empty. Keys "5" and "8" mean the flat wall between rows 2 and 3 in column 4.
            var walls = borders[Number(key1)];
            foreach (var (key2, wall) in row!.dict!) walls.Add(Number(key2), new(wall!));
        }

        static int Number(string key) => int.Parse(key, CultureInfo.InvariantCulture);
    }

    void ParseCells(List<WqJSONObject?> list)
    {
        cells = new CellConfig?[rowSpan][];
        for (var row = 0; row < rowSpan; row++)
        {
            cells[row] = new CellConfig?[colSpan];
            // The list runs row by row: with 9 columns, row 2 and column 3 is entry 21. A null
            // entry stays a hole, and a list that is too short throws.
            for (var col = 0; col < colSpan; col++)
                if (list[col + row * colSpan] is { isNull: false } json) cells[row][col] = ParseCell(json, row, col);
        }
    }

    CellConfig ParseCell(WqJSONObject json, int row, int col)
    {
        if (json.TryGet("collection", out var collection)) collections.Add(new(collection, row, col));
        var cell = new CellConfig(json);
        if (cell.nozzle.notNull) AddOutBubbleNozzle(row, col, cell.nozzle.position);
        // A number of 0 or less means no camera point. When two cells share a number, the first
        // one read stays and the other is only logged.
        if (cell.cameraTarget > 0 && !gridTargets.TryAdd(cell.cameraTarget, new(cell.cameraTarget, row, col, cell.cameraTargetOffset, cell.cameraWaterLevel)))
            WqDebug.LogError($"there is more than one cell have the same IdForCamera value:{cell.cameraTarget}");
        return cell;
    }

    /// <summary>The middle of the board, which lies between cells where their number is even.</summary>
    void AddCentreTarget()
    {
        var side = (rowSpan % 2 == 0, colSpan % 2 == 0) switch
        {
            (true, true) => Direction.RightUp,
            (true, false) => Direction.Up,
            (false, true) => Direction.Right,
            _ => Direction.None,
        };
        // The division picks the lower or left one of two middle cells, and the offset adds the
        // missing half: 8 rows give row 3 and Up, thus 3.5, while 9 rows give row 4 and no offset.
        // Number 0 can't clash with a cell's point, as those are above 0.
        gridTargets.Add(0, new(0, (rowSpan - 1) / 2, (colSpan - 1) / 2, (int)side, 0));
    }

    /// <summary>Puts a nozzle at a side of a cell, facing it.</summary>
    public void AddOutBubbleNozzle(int row, int col, int position)
    {
        var side = DirectionUtil.intToV2(position);
        // Only positions from Up to Right lead to the neighbouring cell; with others the nozzle
        // stays in the cell itself. Up at row 2 gives row 3, facing down. At an edge the place may
        // lie outside the board.
        var (dRow, dCol) = position is >= (int)Direction.Up and <= (int)Direction.Right ? ((int)side.Y, (int)side.X) : (0, 0);
        outBubbleNozzles.Add(new(row + dRow, col + dCol, -side));
    }

    /// <summary>Never none: where there is no cell, a new hole.</summary>
    public CellConfig GetCell(int row, int col) => row < rowSpan && col < colSpan && cells[row][col] is { } cell ? cell : new();

    /// <summary>Cuts off or adds rows above and columns to the right.</summary>
    public void ChangeSize(int rows, int cols)
    {
        // Collections of the board itself stay, as their row and column are -1.
        collections.RemoveAll(c => c.row >= rows || c.col >= cols);
        // GetCell must still see the old spans here, so the new ones are set afterwards; larger
        // ones set too early would make it index past the old arrays. Added places and former
        // holes both get a new CellConfig instead of null.
        cells = [.. Enumerable.Range(0, rows).Select(row => Enumerable.Range(0, cols).Select(col => (CellConfig?)GetCell(row, col)).ToArray())];
        (rowSpan, colSpan) = (rows, cols);
    }

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("id", id);
        json.Add("startRow", startRow);
        json.Add("startCol", startCol);
        json.Add("rowSpan", rowSpan);
        json.Add("colSpan", colSpan);
        AddUnless(0, "maxActiveBubbleNum", maxActiveBubbleNum);
        if (cameraMoveSequenceLevelBegin != "") json.Add("cameraMoveSequenceLevelBegin", cameraMoveSequenceLevelBegin);
        AddUnless(0, "cameraTrackType", (int)cameraTrackType);
        AddUnless(0, "backLines", backLines);
        AddUnless(0, "maxActiveFlyMobNum", maxActiveFlyMobNum);
        AddUnless(DefaultCameraRows, "cameraRowCount", cameraRowCount);
        AddUnless(DefaultCameraCols, "cameraColCount", cameraColCount);
        AddUnless(0, "maxHoneyNum", maxHoneyNum);
        json.Add("collections", ListOf(collections, static c => c.GetJsonData()));
        json.Add("items", WqJSONObject.CreateList());
        if (borders.Count > 0) json.Add("borders", WriteBorders());
        // Holes are passed on as null, so that each entry keeps the index at which ParseCells
        // looks for it.
        json.Add("cells", ListOf(cells.SelectMany(static row => row), static c => c?.GetJsonData()));
        return json;

        void AddUnless(int usual, string key, int value)
        {
            // Zero is left out whatever the default is, so a camera row count of 0 is read back as
            // 9.
            if (value > 0 && value != usual) json.Add(key, value);
        }
    }

    WqJSONObject WriteBorders()
    {
        var json = WqJSONObject.CreateDict();
        foreach (var (key1, walls) in borders)
        {
            // A first key without walls is not written.
            if (walls.Count == 0) continue;
            var row = WqJSONObject.CreateDict();
            foreach (var (key2, wall) in walls) row.Add(key2.ToString(CultureInfo.InvariantCulture), wall.Serialize());
            json.Add(key1.ToString(CultureInfo.InvariantCulture), row);
        }
        return json;
    }

    internal static WqJSONObject ListOf<T>(IEnumerable<T> items, Func<T, WqJSONObject?> write)
    {
        var list = WqJSONObject.CreateList();
        foreach (var item in items) list.Add(write(item));
        return list;
    }
}

using WqKit;

namespace Brisklume;

/// <summary>
/// A board of a level: its cells, the walls and portals between them, the streams in which pieces fall, and the blockers that take turns.
/// </summary>
public sealed partial class GridModel
{
    public GridConfig conf { get; }
    public int id => conf.id;

    /// <summary>Counts what comes to light here; none for a board by itself.</summary>
    public LevelModel? level;

    public GridRange range { get; }

    /// <summary>What the camera sees, and so where the game is played.</summary>
    public GridRange activeRange;

    /// <summary>By row and column; none for a hole.</summary>
    public CellModel?[][] cells { get; }

    public int rowSpan => range.rowSpan;
    public int colSpan => range.colSpan;
    public int maxActiveBubbleNum => conf.maxActiveBubbleNum;
    public int maxActiveFlyMobNum => conf.maxActiveFlyMobNum;
    public int maxHoneyNum => conf.maxHoneyNum;

    /// <summary>Cells that make new pieces, that pieces leave from, and where balloons began.</summary>
    public List<CellModel> generators { get; } = [];
    public List<CellModel> exits { get; } = [];
    public List<CellModel> climbers { get; } = [];

    public List<OutBubbleNozzleModel> outBubbleNozzles { get; }

    /// <summary>The fairy that moves on along its road, or none.</summary>
    public ElementModel? ship { get; private set; }

    public ToyTrainModel trainModel { get; private set; }
    public ChainController chainController { get; private set; }

    /// <summary>None for a board without lamps.</summary>
    public LampRoads? lampRoads { get; }

    /// <summary>The foam of cotton candy; none on boards without any.</summary>
    public CornerItemGridModel? cornerModel { get; private set; }

    // ---- the camera

    public CameraTrackPath cameraInfo { get; } = new();
    public Dictionary<int, GridCameraPointConfig> cameraTargets => conf.gridTargets;
    public CameraTrackType cameraTrackType => conf.cameraTrackType;

    /// <summary>Where the camera looks, or is on its way to.</summary>
    public GridCameraPointConfig CurrentPoint => cameraTargets[cameraInfo.curCameraTarget];

    public int cameraRowCount => conf.cameraRowCount;
    public int cameraColCount => conf.cameraColCount;
    public int[] cameraSequenceLevelBegin => cameraInfo.cameraSequenceLevelBegin;

    public void OnCameraMoveFinished() => RefreshConveyorBelts();

    // ---- cells

    public CellModel? this[int row, int col] => GetCellAt(row, col);

    public CellModel? GetCellAt(int row, int col) =>
        (uint)row < (uint)cells.Length && cells[row] is var line && (uint)col < (uint)line.Length ? line[col] : null;

    public CellModel? GetCellAt(GridPosition pos) => GetCellAt(pos.row, pos.col);
    public CellModel? GetActiveCellAt(int row, int col) => activeRange.Contains(row, col) ? GetCellAt(row, col) : null;

    public bool IsValidCell(int row, int col) => range.Contains(row, col);
    public bool IsValidCell(CellModel? cell) => cell != null && range.Contains(cell.row, cell.col);
    public bool IsActiveCell(int row, int col) => range.Contains(row, col) && activeRange.Contains(row, col);
    public bool IsActiveCell(CellModel? cell) => cell != null && IsActiveCell(cell.row, cell.col);

    public CellModel? GetCellByDirection(int row, int col, Vector2 step) => GetCellAt(row + (int)step.Y, col + (int)step.X);
    public CellModel? GetActiveCellByDirection(int row, int col, Vector2 step) => GetActiveCellAt(row + (int)step.Y, col + (int)step.X);

    /// <summary>Whether there is ground to see.</summary>
    public bool IsVisibleAt(int row, int col) => GetCellAt(row, col) is { available: true };

    /// <summary>Whether there is ground on the sides towards which a step goes; for a diagonal one, on both.</summary>
    public bool IsVisibleAt(int row, int col, Vector2 step)
    {
        var (dRow, dCol) = ((int)step.Y, (int)step.X);
        if (dRow == 0 && dCol == 0) return IsVisibleAt(row, col);
        return (dRow == 0 || IsVisibleAt(row + dRow, col)) && (dCol == 0 || IsVisibleAt(row, col + dCol));
    }

    public bool HasVisibleAngle(int row, int col) =>
        IsVisibleAt(row, col, DirectionUtil.v2RightUp) || IsVisibleAt(row, col, DirectionUtil.v2LeftUp) ||
        IsVisibleAt(row, col, DirectionUtil.v2RightDown) || IsVisibleAt(row, col, DirectionUtil.v2LeftDown);

    /// <summary>The pieces that have just come up, row by row.</summary>
    public List<ElementModel> GetAllLittleMushroomModels() =>
        [.. AllCells().Select(static cell => cell.element).OfType<ElementModel>().Where(static element => element.isLittleMushroom)];

    /// <summary>The bombs that the player can tap, the most powerful first.</summary>
    public List<CellModel> GetSortedBombs() => [.. AllCells().Where(CanTap).OrderByDescending(static cell => cell.weight)];

    public bool HasAnyTriggerableElement() => AllCells().Any(CanTap);

    bool CanTap(CellModel cell) => IsActiveCell(cell) && cell is { HasTriggerableBomb: true, swapable: true, curtain: null or { isOpen: true } };

    /// <summary>Row by row from the lowest.</summary>
    public IEnumerable<CellModel> AllCells() => cells.SelectMany(static row => row).OfType<CellModel>();
}

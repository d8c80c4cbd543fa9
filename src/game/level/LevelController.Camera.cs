namespace Brisklume;

// On a board that is larger than the screen only the part that the camera shows is played.
public sealed partial class LevelController
{
    /// <summary>Wired by the scene. A level that nobody watches makes its own.</summary>
    public GridCamera gridCamera;

    /// <summary>Parts of the view of the board: where it is seen, its frame, and the cells that a booster or a lesson points out.</summary>
    public GridMask? gridMask { get; private set; }
    public GridBorder? gridBorder { get; private set; }
    public GridMaskForUseProp? gridMaskForUseProp { get; private set; }

    GridRange _activeRangeBeforeCameraMove;

    void InitCamera(GridModel grid)
    {
        gridCamera ??= new SceneObject("GridCamera", Object).Add<GridCamera>();
        gridCamera.Init(grid, boardScale);
        gridCamera.MoveStartEvent += OnCameraMoveBegin;
        gridCamera.MovingEvent += RefreshActiveRange;
        gridCamera.MoveCompleteEvent += OnCameraMoveDone;
        RefreshActiveRange();
    }

    void RefreshActiveRange()
    {
        var grid = level!.currGrid!;
        grid.activeRange = grid.range.intersection(gridCamera.viewport.range);
    }

    void OnCameraMoveBegin()
    {
        _activeRangeBeforeCameraMove = level!.currGrid!.activeRange;
        currGridView.Alive()?.RefreshWindow();
    }

    void OnCameraMoveDone()
    {
        RefreshActiveRange();
        var grid = level!.currGrid!;
        if (PlayStep == LevelPlayStep.Playing) RemoveBubblesLeftBehind(grid);
        grid.OnCameraMoveFinished();
        currGridView.Alive()?.RefreshWindow();
    }

    void RemoveBubblesLeftBehind(GridModel grid)
    {
        foreach (var cell in grid.CellsOf(_activeRangeBeforeCameraMove))
        {
            if (grid.IsActiveCell(cell) || cell.obstacle is not { type: ObstacleType.Bubble } bubble) continue;
            bubble.hp = 0;
            cell.RemoveObstacle();
            if (currGridView.Alive() is { } views) views.DestroyItem(views.GetObstacle(bubble), true);
        }
    }

    /// <summary>
    /// Nothing that the level asks for is left where the camera looks. Only levels about music notes and envelopes go on then; others are
    /// played at one place.
    /// </summary>
    public bool TargetCompeleteCurrentScreen()
    {
        var (notes, envelopes) = (mode!.HasType(LevelModeType.ExitMusicNote), mode.HasType(LevelModeType.FindEnvelope));
        if (!notes && !envelopes) return false;
        foreach (var cell in new ActiveCellWalk(level!.currGrid))
            if (notes && cell.element is { type: ElementType.MusicNote } || envelopes && cell.collectionModel?.cellPos.Contains(cell.pos) == true) return false;
        return true;
    }
}

namespace Brisklume;

// On a board that is larger than the screen only the part that the camera shows is played.
public sealed partial class LevelController
{
    /// <summary>Wired by the scene. A level that nobody watches makes its own.</summary>
    public GridCamera gridCamera = null!;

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
        MaskViews(static _ => true);
    }

    void OnCameraMoveDone()
    {
        RefreshActiveRange();
        var grid = level!.currGrid!;
        MaskViews(range => !grid.activeRange.Contains(range));
        if (PlayStep == LevelPlayStep.Playing) RemoveBubblesLeftBehind(grid);
        grid.OnCameraMoveFinished();
        currGridView.Alive()?.UpdateCornerItemViews(grid.activeRange);
    }

    /// <summary>At rest pieces may reach over the edge of the board, but nothing may be seen beside the window.</summary>
    void MaskViews(Func<GridRange, bool> isMasked)
    {
        if (currGridView.Alive() is not { } views) return;
        foreach (var (item, view) in views.items)
            if (item is OutBubbleNozzleModel nozzle) view.Object.SetActive(!isMasked(new(nozzle.targetPos.row, nozzle.targetPos.col, 1, 1)));
            else if (item is ObstacleModel or ElementModel { IsGridUnMasked: false }) view.isGridMasked = isMasked(item.range);
    }

    void RemoveBubblesLeftBehind(GridModel grid)
    {
        var left = _activeRangeBeforeCameraMove;
        for (var row = left.minRow; row <= left.maxRow; row++)
            for (var col = left.minCol; col <= left.maxCol; col++)
                if (!grid.IsActiveCell(row, col) && grid.GetCellAt(row, col) is { obstacle: { type: ObstacleType.Bubble } bubble } cell)
                {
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

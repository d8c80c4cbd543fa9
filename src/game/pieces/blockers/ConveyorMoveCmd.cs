namespace Brisklume;

/// <summary>Belts move on what lies there by one cell, all of them at once.</summary>
public sealed class ConveyorMoveCmd : PieceCommand
{
    public const float CONVEYOR_MOVE_START_DELAY = 0.7f;

    /// <summary>The seconds that a piece takes to the next cell.</summary>
    const float StepTime = 1 / 6f;

    readonly List<ConveyorMoveInfo> _moveInfos = [];
    float _time;

    public ConveyorMoveCmd(List<ConveyorBelt> belts)
    {
        foreach (var cells in belts.Select(static belt => belt.conveyorCells))
        {
            var staying = LayersThatStay(cells);
            for (var i = 0; i < cells.Count; i++) _moveInfos.Add(new(cells[i], cells[(i + 1) % cells.Count], staying.Contains(cells[i])));
        }
    }

    /// <summary>Honey, dust and carpet don't travel, and so the layers that lie close behind them can't.</summary>
    static HashSet<CellModel> LayersThatStay(List<CellModel> cells)
    {
        var staying = cells.FindAll(static cell => cell.addition is { IsConvey: false }).ToHashSet();
        for (var i = staying.Count > 0 ? 2 * cells.Count - 1 : -1; i >= 0; i--)
            if (cells[i % cells.Count] is { HasAddition: true } cell && staying.Contains(cells[(i + 1) % cells.Count])) staying.Add(cell);
        return staying;
    }

    /// <summary>All is lifted before anything is put down, and nothing falls in meanwhile.</summary>
    public override void Start()
    {
        foreach (var info in _moveInfos) info.Lift();
        if (Board is { } board)
            foreach (var info in _moveInfos) info.Show(board);
        SoundManager.ConveyorMove();
    }

    public override void Update(float deltaTime)
    {
        _time += deltaTime;
        if (Board is not null)
            foreach (var info in _moveInfos) info.Slide(MathF.Min(_time / StepTime, 1));
        if (_time >= StepTime) Done();
    }

    public override void Done()
    {
        foreach (var info in _moveInfos) info.PutDown();
        foreach (var info in _moveInfos) info.Uncover();
        if (Board is { } board)
        {
            foreach (var info in _moveInfos) info.Arrive();
            board.RefreshMovedCollections();
        }
        base.Done();
    }
}

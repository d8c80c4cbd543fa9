namespace Brisklume;

/// <summary>Balloons rise by a cell after every move.</summary>
public sealed class MoveClimberCmd(IReadOnlyList<CellModel> chain) : RiseCmd(chain, ANIM_CLIMBER_MOVE_TIME)
{
    public const float ANIM_CLIMBER_MOVE_TIME = 0.933f;
}

/// <summary>One that has reached the top flies away, and counts for nothing.</summary>
public sealed class ExitClimberCmd(CellModel cell) : PieceCommand
{
    const float ClosedFor = 0.5f, FlyTime = 0.95f;

    float _time;

    public override void Start()
    {
        SoundManager.BalloonFlyAway();
        if (Board is { } board && board.GetElement(cell.element) is { } view)
        {
            board.RemoveFromMap(view);
            view.ShowFlyAway(FlyTime);
        }
        cell.ReplaceElement(null);
        _engine.SetCellRecvDelayTime(cell, ClosedFor);
    }

    public override void Update(float deltaTime)
    {
        if ((_time += deltaTime) >= FlyTime) Done();
    }
}

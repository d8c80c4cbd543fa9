namespace Brisklume;

/// <summary>
/// Looks at a part of a board and flies on to others. It goes by the clock, whether anybody watches or not, since the rules wait for it;
/// the eye hangs below its object.
/// </summary>
public sealed class GridCamera : Component
{
    readonly Queue<CameraMoveController> _moves = [];
    GridModel _grid;
    float _scale = 1;

    public GridViewport viewport { get; private set; }
    public bool isMoving => _moves.Count > 0;

    /// <summary>Raised before the first of several flights, in each frame of them, and after the last.</summary>
    public event Action? MoveStartEvent, MovingEvent, MoveCompleteEvent;

    /// <summary>Looks at the point of a board at which the level begins.</summary>
    public void Init(GridModel grid, float boardScale)
    {
        (_grid, _scale) = (grid, boardScale);
        _moves.Clear();
        Show(_grid.CurrentPoint.pos);
    }

    /// <summary>Flies to a point, after all other flights.</summary>
    public void LookAt(GridCameraPointConfig point) => Fly([_moves.LastOrDefault()?.EndPoint ?? _grid.CurrentPoint, point]);

    /// <summary>Flies from the first of these points over the others, and rests at those with a negative number.</summary>
    public void LookAtSequenceExceptFirst(int[] sequence)
    {
        var way = new List<GridCameraPointConfig>();
        foreach (var id in sequence)
        {
            way.Add(_grid.cameraTargets[Math.Abs(id)]);
            if (id > 0 || way.Count == 1) continue;
            Fly([.. way]);
            way.RemoveRange(0, way.Count - 1);
        }
        if (way.Count > 1) Fly([.. way]);
    }

    void Fly(GridCameraPointConfig[] way)
    {
        var isFirst = !isMoving;
        _moves.Enqueue(new(way, _scale, wait: isFirst ? 0 : CommonConfig.cameraWaitTime));
        if (isFirst) MoveStartEvent.Tell();
    }

    protected override void OnUpdate()
    {
        if (!_moves.TryPeek(out var move)) return;
        Show(move.UpdatePos(Clock.Delta));
        _grid.cameraInfo.curCameraTarget = move.Target.predefinedId;
        if (move.IsOver) _moves.Dequeue();
        (isMoving ? MovingEvent : MoveCompleteEvent).Tell();
    }

    /// <param name="center">In cells.</param>
    void Show(Vector2 center)
    {
        viewport = new(_grid, center);
        Object.LocalPosition = new(center * _scale, 0);
    }
}

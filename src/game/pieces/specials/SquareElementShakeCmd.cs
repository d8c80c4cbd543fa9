namespace Brisklume;

/// <summary>The board trembles after a blast: ring by ring pieces are pushed away from it, ever more weakly.</summary>
public sealed class SquareElementShakeCmd(GridPosition centre) : PieceCommand
{
    const float Interval = 0.06f, Magnitude = 0.06f;
    const int Rings = 9;

    /// <summary>One blast at a time.</summary>
    public static bool isActive { get; private set; }

    int _ring;
    float _timeCount = Interval;

    public static void Reset() => isActive = false;
    public override void Start() => isActive = true;

    public override void Update(float deltaTime)
    {
        if (isDone || (_timeCount += deltaTime) < Interval) return;
        _timeCount = 0;
        var any = false;
        _ring++;
        for (var dRow = -_ring; dRow <= _ring; dRow++)
            for (var dCol = -_ring; dCol <= _ring; dCol += Math.Abs(dRow) == _ring ? 1 : 2 * _ring)
            {
                if (!_grid.activeRange.Contains(centre.row + dRow, centre.col + dCol)) continue;
                any = true;
                Shake(dRow, dCol);
            }
        if (any) _engine.StartSideShake();
        else Done();
    }

    void Shake(int dRow, int dCol)
    {
        var push = Vector2.Normalize(new(dCol, dRow)) * (Rings - _ring) * Magnitude;
        _engine.TryShakeElementOnCell(_grid.GetActiveCellAt(centre.row + dRow, centre.col + dCol), new(push, 0.2f), new(-1.8f * push, 0.2f), new(1.3f * push, 0.2f), new(-0.5f * push, 0.3f));
    }

    public override void Done()
    {
        isActive = false;
        base.Done();
    }
}

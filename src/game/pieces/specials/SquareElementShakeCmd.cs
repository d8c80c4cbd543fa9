namespace Brisklume;

/// <summary>The board trembles after a blast: ring by ring pieces are pushed away from it, ever more weakly. The greater the blast, the farther.</summary>
/// <param name="power">How many rings have gone with it.</param>
public sealed class SquareElementShakeCmd(GridPosition centre, int power) : PieceCommand
{
    const float Interval = 0.06f;

    /// <summary>In cells, beside the blast.</summary>
    readonly float _magnitude = 0.2f + 0.14f * power;
    readonly int _rings = 4 + 2 * power;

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
        foreach (var cell in new GridRange(centre.row, centre.col, 1, 1).Ring(_ring))
        {
            if (!_grid.activeRange.Contains(cell)) continue;
            any = true;
            Shake(cell);
        }
        if (any) _engine.StartSideShake();
        else Done();
    }

    void Shake(GridPosition cell)
    {
        var left = 1 - (float)(_ring - power - 1) / _rings;
        if (left <= 0) return;
        var push = Vector2.Normalize(new(cell.col - centre.col, cell.row - centre.row)) * (_magnitude * MathF.Min(left, 1));
        _engine.TryShakeElementOnCell(_grid.GetActiveCellAt(cell.row, cell.col), new(push, 0.2f), new(-1.8f * push, 0.2f), new(1.3f * push, 0.2f), new(-0.5f * push, 0.3f));
    }

    public override void Done()
    {
        isActive = false;
        base.Done();
    }
}

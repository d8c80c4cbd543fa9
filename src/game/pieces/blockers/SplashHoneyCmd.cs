namespace Brisklume;

/// <summary>Honey runs out of a broken jar along its row or column, cell by cell, to both ends of the board that is seen.</summary>
public sealed class SplashHoneyCmd(int row, int col, HoneyJarType type) : PieceCommand
{
    const float CellsPerSecond = 8, LeastTime = 0.4f;

    readonly bool _isVertical = type == HoneyJarType.Vertical;

    float _time;
    int _step;
    bool _hasReachedEnds;

    public SplashHoneyCmd(ElementModel jar) : this(jar.row, jar.col, (HoneyJarType)jar.subType) { }

    public override void Start()
    {
        SoundManager.SplashHoney();
        Effects?.ShowSplashHoneyEffect(row, col, _isVertical ? 90 : 0);
    }

    public override void Update(float deltaTime)
    {
        _time += deltaTime;
        while (!_hasReachedEnds && _step < (int)(_time * CellsPerSecond) + 1) Splash(_step++);
        if (_hasReachedEnds && _time >= LeastTime) Done();
    }

    void Splash(int distance)
    {
        var before = SplashAt(-distance);
        var after = distance == 0 || SplashAt(distance);
        _hasReachedEnds = !before && !after;
        _engine.StartSideEliminate();
        _engine.StartSideShake();
    }

    /// <summary>Whether the board goes on there. Its holes are leapt over.</summary>
    bool SplashAt(int distance)
    {
        var (r, c) = _isVertical ? (row + distance, col) : (row, col + distance);
        if (!_grid.activeRange.Contains(r, c)) return false;
        if (_grid.GetCellAt(r, c) is { } cell) _engine.SplashHoney(cell);
        return true;
    }
}

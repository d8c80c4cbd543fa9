namespace Brisklume;

/// <summary>
/// A lock springs open, and lets go of all its chains at once. A wave runs along them: from cell to link, and from link to cell. It breaks
/// what no other lock holds, and shakes the rest. When it has passed everywhere, the pieces below are free.
/// </summary>
public sealed class ElimLockCmd(ElementModel element, int targetIndex) : ElimElementCmd(element, targetIndex)
{
    const int breakMinCell = 2, breakMaxCell = 25;

    /// <summary>Seconds until the wave reaches the next links, and then the next cells; in a long chain it runs faster.</summary>
    const float break1to2_min = 0.1f, break1to2_max = 0.02f, break2to1_min = 0.08f, break2to1_max = 0.01f;

    readonly record struct Reached(CellModel Cell, Vector2 Way);

    /// <summary>The chains that this lock was the last to hold.</summary>
    readonly List<CellModel> _broken = [];
    readonly HashSet<CellModel> _affectedCells = [];
    List<Reached> _front = [], _next = [];
    bool _isCrossing = true;
    float _time, _interval, break1to2, break2to1;

    public override void Start()
    {
        base.Start();
        var chains = _grid.chainController.GetConnectedObstacles(_element);
        foreach (var chain in chains)
        {
            if (chain is not { HasChain: true, obstacle: { } obstacle }) continue;
            obstacle.hp--;
            if (obstacle.isDead) _broken.Add(chain);
        }
        var length = Math.Clamp((chains.Count - breakMinCell) / (float)(breakMaxCell - breakMinCell), 0, 1);
        break1to2 = float.Lerp(break1to2_min, break1to2_max, length);
        break2to1 = float.Lerp(break2to1_min, break2to1_max, length);
        _interval = break1to2;
        if (_grid.GetCellAt(_element.position) is not { } start) return;
        _affectedCells.Add(start);
        _front.Add(new(start, default));
    }

    public override void Update(float deltaTime)
    {
        _time += deltaTime;
        while (!isDone && _time > _interval)
        {
            _time -= _interval;
            if (_isCrossing) CrossLinks();
            else
                foreach (var (cell, way) in _front) PlayAnim(cell, cell, way, IsBroken(cell));
            _isCrossing = !_isCrossing;
            _interval = _isCrossing ? break1to2 : break2to1;
        }
    }

    static bool IsBroken(CellModel chain) => chain.obstacle is { isDead: true };

    void CrossLinks()
    {
        _next.Clear();
        foreach (var (cell, _) in _front)
            foreach (var way in Engine.SIDE_DIRECTIONS)
            {
                if (_grid.GetCellByDirection(cell.row, cell.col, way) is not { } next) continue;
                if (next is { HasChain: true } && next.obstacle!.color == _element.color)
                {
                    if (_affectedCells.Contains(next)) continue;
                    // Nothing is left of the lock that could hold the first links.
                    PlayAnim(cell, next, way, cell.pos == _element.position || IsBroken(next));
                    _next.Add(new(next, way));
                }
                else if (next.element is { isElementLock: true }) PlayAnim(cell, next, way, breaks: false);
            }
        (_front, _next) = (_next, _front);
        foreach (var (cell, _) in _front) _affectedCells.Add(cell);
        if (_front.Count == 0) Done();
    }

    /// <summary>What lies on a cell, or between two.</summary>
    void PlayAnim(CellModel from, CellModel to, Vector2 way, bool breaks)
    {
        if (Board?.GetChainViewByPos(from.pos, to.pos) is not { } view) return;
        var toLeft = way.X > 0 || way.Y < 0;
        if (breaks) view.PlayBreakAnim(toLeft);
        else view.PlayShakeAnim(toLeft);
    }

    public override void Done()
    {
        foreach (var cell in _broken)
        {
            cell.RemoveObstacle();
            _engine.SetCellAllowReceive(cell);
        }
        base.Done();
    }
}

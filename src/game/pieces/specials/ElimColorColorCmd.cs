/*
 * Shows both bombs merging for ShowTime while Attract pulls the other pieces in, then eliminates
 * the active cells ring by ring around the first bomb. _timeCount first measures the merging and
 * is reset when _isElimStart is set, after which it decides how many rings are due. Done waits for
 * both the last ring and ClearTime, and counts two explosions even for a bomb that is alone.
 */
namespace Brisklume;

/// <summary>Two colour bombs, or the big bomb: the whole visible board goes, in rings from one cell on, and opens again all at once.</summary>
public sealed class ElimColorColorCmd(ElementModel first, ElementModel? second = null) : PieceCommand
{
    const float ShowTime = GameConfig.COLOR_COLOR_EXPLODE_DELAY, ClearTime = GameConfig.COLOR_COLOR_EXPLODE_TIME;

    readonly CellModel? _jamSourceCell = second == null ? null : Engine.Instance.grid.GetCellAt(first.position);
    float _timeCount;
    bool _isElimStart;
    int _ring, _maxRing;

    public override void Start()
    {
        var (last, alone) = (second ?? first, second == null);
        var middle = new Vector3((first.range.minCol + last.range.maxCol) / 2f, (first.range.minRow + last.range.maxRow) / 2f, 0);
        Effects?.ShowColorWithColorCombination(middle, alone);
        Effects?.ShowColorWithColorExplosion(middle);
        if (alone) ViewOf(first)?.ShowCharging();
        else
        {
            ViewOf(first)?.FadeOut(0.25f);
            ViewOf(second)?.FadeOut(0.25f);
        }
        Attract(new(middle.X, middle.Y));
        SoundManager.ColorColorBombExplode();
    }

    /// <summary>Everything leans towards them, what is near the most, and is let go in the blast.</summary>
    void Attract(Vector2 middle)
    {
        const float Strength = 0.34f, Release = 0.12f;
        foreach (var cell in new ActiveCellWalk(_grid))
        {
            if (cell.element == first || cell.element == second) continue;
            var way = middle - new Vector2(cell.col, cell.row);
            // The length is 0.34 * d / (d + 1): 0.17 at distance 1 and 0.255 at distance 3, so it
            // stays below 0.34. The three moves add up to zero (0.4 + 0.6 - 1), which brings each
            // piece back to its place.
            var lean = way * (Strength / (way.Length() + 1));
            _engine.TryShakeElementOnCell(cell, new(lean * 0.4f, ShowTime * 0.4f), new(lean * 0.6f, ShowTime * 0.6f), new(-lean, Release));
        }
        _engine.StartSideShake();
    }

    public override void Update(float deltaTime)
    {
        if (isDone) return;
        _timeCount += deltaTime;
        if (!_isElimStart)
        {
            if (_timeCount < ShowTime) return;
            (_isElimStart, _timeCount) = (true, 0);
            var range = _grid.activeRange;
            // The distance to the farthest edge. With rows and columns 0 to 8 and the bomb at row
            // 2, column 4, that is 6, which reaches every corner.
            _maxRing = Math.Max(Math.Max(first.row - range.minRow, range.maxRow - first.row), Math.Max(first.col - range.minCol, range.maxCol - first.col));
        }
        while (_ring <= _maxRing && _ring < (int)(GameConfig.COLOR_COLOR_EXPLODE_SPEED * _timeCount) + 1) ElimCurrRange(_ring++);
        if (_ring > _maxRing && _timeCount >= ClearTime) Done();
    }

    void ElimCurrRange(int ring)
    {
        foreach (var (row, col) in new GridRange(first.row, first.col, 1, 1).Ring(ring))
        {
            if (_grid.GetActiveCellAt(row, col) is not { } cell) continue;
            _engine.EliminateCell(cell, ElimSource.Bomb, jamSourceCell: _jamSourceCell);
            // Later rings get a shorter delay, so that all cells open at the same moment.
            _engine.SetCellRecvDelayTime(cell, ClearTime - _timeCount);
        }
        _engine.StartSideEliminate();
    }

    public override void Done()
    {
        CountExploded(2);
        RemoveView(first);
        RemoveView(second);
        base.Done();
    }
}

using WqKit;

namespace Brisklume;

/// <summary>
/// A blast that runs outwards from a cell along its row or column, step by step, in one lane or in several side by side. Each lane ends
/// at the edge of what is visible, and at what stops lines.
/// </summary>
sealed class Sweep
{
    sealed class Ray(int row, int col, int dRow, int dCol, Direction wall, CellModel? jamSource)
    {
        public readonly int Row = row, Col = col, DRow = dRow, DCol = dCol;
        public readonly Direction Wall = wall;
        public CellModel? JamSource = jamSource;
        public bool Stopped;
    }

    /// <param name="jamSource">The last cell behind the blast: if jam lies there, it spreads.</param>
    public delegate void Hit(CellModel cell, CellModel? jamSource);

    readonly GridModel _grid;
    readonly Engine _engine;
    readonly Hit _hit;
    readonly Ray[] _minus, _plus;
    readonly GridPosition _centre;
    readonly bool _horizontal;
    int _step;

    /// <param name="lanes">1, or 3 with the neighbouring rows or columns.</param>
    public Sweep(Engine engine, GridPosition centre, bool horizontal, int lanes, CellModel? jamSource, Hit hit)
    {
        (_engine, _grid, _centre, _horizontal, _hit) = (engine, engine.grid, centre, horizontal, hit);
        var offsets = Enumerable.Range(-lanes / 2, lanes).ToArray();
        _minus = Array.ConvertAll(offsets, o => NewRay(o, -1));
        _plus = Array.ConvertAll(offsets, o => NewRay(o, 1));

        Ray NewRay(int lane, int way)
        {
            var (row, col) = horizontal ? (centre.row + lane, centre.col) : (centre.row, centre.col + lane);
            var wall = horizontal ? way < 0 ? Direction.Left : Direction.Right : way < 0 ? Direction.Down : Direction.Up;
            return new(row, col, horizontal ? 0 : way, horizontal ? way : 0, wall, jamSource is { hasJam: true } ? jamSource : _grid.GetCellAt(row, col))
            {
                // Beside the edge of what is visible there may be more board.
                Stopped = !_grid.activeRange.Contains(row, col),
            };
        }
    }

    /// <summary>Both ends have left what is visible.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Runs as many steps as are due after so many seconds; a slow frame runs several.</summary>
    public static void Advance(Engine engine, float seconds, params ReadOnlySpan<Sweep> sweeps)
    {
        for (var due = true; due;)
        {
            due = false;
            foreach (var sweep in sweeps)
            {
                if (sweep.IsOver || sweep._step >= (int)(GameConfig.STRIPED_EXPLODE_SPEED * seconds) + 1) continue;
                sweep.Step();
                due = true;
            }
            if (!due) return;
            engine.StartSideEliminate();
            engine.StartSideShake();
        }
    }

    void Step()
    {
        var (first, last, at) = _horizontal
            ? (_grid.activeRange.minCol, _grid.activeRange.maxCol, _centre.col)
            : (_grid.activeRange.minRow, _grid.activeRange.maxRow, _centre.row);
        var (low, high) = (at - _step >= first, at + _step <= last);
        if (low) Run(_minus);
        if (high && _step > 0) Run(_plus);
        // The first cell has a wall on both sides.
        if (_step == 0)
            for (var i = 0; i < _plus.Length; i++)
                if (!_minus[i].Stopped) HitWall(_plus[i]);
        if ((!low || Array.TrueForAll(_minus, static r => r.Stopped)) && (!high || Array.TrueForAll(_plus, static r => r.Stopped))) IsOver = true;
        _step++;
    }

    void Run(Ray[] rays)
    {
        foreach (var ray in rays)
        {
            if (ray.Stopped) continue;
            if (_step > 0 && _grid.GetCellAt(ray.Row + (_step - 1) * ray.DRow, ray.Col + (_step - 1) * ray.DCol) is { available: true } behind) ray.JamSource = behind;
            if (_grid.GetCellAt(ray.Row + _step * ray.DRow, ray.Col + _step * ray.DCol) is { } cell)
            {
                ray.Stopped = cell.isBlockStripedBomb;
                _hit(cell, ray.JamSource);
            }
            if (!ray.Stopped) HitWall(ray);
        }
    }

    void HitWall(Ray ray) => _engine.EliminateBorder(_grid.GetBorder(ray.Row + _step * ray.DRow, ray.Col + _step * ray.DCol, ray.Wall));
}

/*
 * Runs a firework's hit and, if that kills it, its missiles. Update then goes through three
 * phases: the strike (0.8), a short pause (0.1), and the flights, whose landings call back to
 * eliminate the cells. A hit that leaves it alive skips both waits and is done at the first
 * update, as nothing flies.
 */
namespace Brisklume;

/// <summary>A hit lights one more candle of a firework. With the last one its missiles fly to cells that matter.</summary>
public sealed class ElimFireWorkCmd : ElimElementCmd
{
    const int DEFAULT_MISSILE_NUM = 3;
    const float strikeAnimDuration = 0.8f, delayAfterPlayLaunchAnim = 0.1f, FlyTime = 1.1f;

    /// <summary>
    /// Shared by all firework commands, so that claims made by one count when another rates cells.
    /// It outlives each command, hence ClearMarkedCells.
    /// </summary>
    static readonly TargetClaims staticMarkedCells = new();

    readonly IReadOnlyList<TargetFinder> _finders;
    readonly Flights _flights;

    /// <summary>Below 0 nothing is waited for.</summary>
    float _showAnimDelay = -1, _launchDelay = -1;

    public ElimFireWorkCmd(ElementModel element, int targetIndex, IReadOnlyList<TargetFinder> finders) : base(element, targetIndex)
    {
        _finders = finders;
        _flights = new(staticMarkedCells, OnMissileArrived);
    }

    public static void ClearMarkedCells() => staticMarkedCells.Clear();

    public override void Start()
    {
        base.Start();
        if (_element.isDead) _showAnimDelay = strikeAnimDuration;
    }

    public override void Update(float deltaTime)
    {
        if (isDone) return;
        if (_showAnimDelay >= 0)
        {
            // Ends below 0, which keeps this branch from running again; the pause starts counting
            // at the next update.
            if ((_showAnimDelay -= deltaTime) >= 0) return;
            Effects?.ShowEffectAndDestroy("Effects/Particle/Candlelabra/candlelabra_break", _element.row, _element.col);
            _launchDelay = delayAfterPlayLaunchAnim;
            return;
        }
        if (_launchDelay > 0)
        {
            if ((_launchDelay -= deltaTime) > 0) return;
            GenerateMissiles();
        }
        else _flights.Advance(deltaTime);
        // Also ends the command in the launching update if no cell could be hit.
        if (!_flights.Any) Done();
    }

    void GenerateMissiles()
    {
        if (Engine.GetActiveCells(_grid, TargetFinder.VerifyFireWorkTarget, true, int.MaxValue) is not { } cells) return;
        foreach (var target in GetTargetCellsSortedByPriority(cells))
        {
            // The same time goes to the flight and to the effect, so the hit falls when the
            // missile is seen to land.
            _flights.Depart(target, FlyTime);
            Effects?.ShowMissile(_element.position, AimAt(target), FlyTime);
        }
        SoundManager.PlayCandelabraSound(SoundManager.CandelabraSoundType.Fire);
    }

    /// <summary>The best three. One that covers several cells is chosen once.</summary>
    List<CellModel> GetTargetCellsSortedByPriority(CellModel[] cells)
    {
        // Some finders read the whole board here, and RedCarpetRollsFinder gets its priority only
        // now, so this must precede rating.
        foreach (var finder in _finders) finder.Setup();
        var best = new List<(CellModel Cell, int Score)>();
        foreach (var cell in cells)
        {
            if (best.Exists(b => b.Cell.element == cell.element)) continue;
            var score = staticMarkedCells.Rate(cell, _finders, null);
            if (best.Count == DEFAULT_MISSILE_NUM)
            {
                // Keeps the list sorted from high to low. With 900, 500, 900 held as 900, 900,
                // 500, a 901 drops the 500 and goes first, while another 500 is passed over: on a
                // tie the earlier cell stays. No score is too low while there are fewer than
                // three.
                if (score <= best[^1].Score) continue;
                best.RemoveAt(best.Count - 1);
            }
            var place = best.FindIndex(b => b.Score < score);
            best.Insert(place < 0 ? best.Count : place, (cell, score));
        }
        return best.ConvertAll(static b => b.Cell);
    }

    /// <summary>The middle of what lies there, in columns and rows.</summary>
    static Vector2 AimAt(CellModel target) => target.element is { isRanged: true } large
        ? new(large.col + (large.colSpan - 1) / 2f, large.row + (large.rowSpan - 1) / 2f)
        : new(target.col, target.row);

    void OnMissileArrived(CellModel target)
    {
        // Asked before the hit, which may take the jelly away.
        if (target.element is { IsJellyOrMarkedJelly: true }) SoundManager.ElimJelly();
        _engine.EliminateCell(target, ElimSource.FireWork);
        _engine.StartSideEliminate();
    }

    public override void Done()
    {
        // Done can be called while missiles still fly, so the flights are ended here and not in
        // Update.
        _flights.End();
        base.Done();
    }
}

/*
 * Sends small fish from a fish piece to the best-rated active cells and hits each cell when its
 * fish lands. The first Update picks the targets and launches the flights, later ones advance
 * them, and one that then finds nothing in the air ends the command. The table of claimed cells is
 * static, so commands running side by side see each other's targets. A subclass sets the number of
 * fish and their bomb type before the first Update.
 */
namespace Brisklume;

/// <summary>Small ones split off a fish. Each seeks a cell that matters, flies there and hits it.</summary>
public class ElimFishCmd : PieceCommand
{
    const float FarTime = 0.9f, NearTime = 0.75f;

    static readonly TargetClaims fishMarkedCells = new();

    protected readonly ElementModel _element;
    readonly CellModel _cell;
    readonly IReadOnlyList<TargetFinder> _targetFinders;
    readonly Flights _flights;
    bool _departed;

    /// <summary>How many fly, and whether they hit a cell, a line or a square.</summary>
    protected int _fishNum = 2;
    protected BombType _fishBombType;

    public ElimFishCmd(ElementModel model, IReadOnlyList<TargetFinder> finders)
    {
        (_element, _targetFinders) = (model, finders);
        _cell = _grid.GetCellAt(model.position)!;
        _flights = new(fishMarkedCells, OnFishArrived);
    }

    public static void ClearFishMarkedCells() => fishMarkedCells.Clear();

    public override void Start()
    {
        if (_element.hp != _element.lastHp) ViewOf(_element)?.OnHPChange();
        if (!_element.notElim) _engine.SetCellRecvDelayTime(_element.range, Engine.RecvDelay);
    }

    public override void Update(float deltaTime)
    {
        if (isDone) return;
        if (!_departed) GenerateFishes();
        else if (_flights.Any) _flights.Advance(deltaTime);
        else Done();
    }

    void GenerateFishes()
    {
        // Set before the early return, so that a board without targets ends the command at the
        // next Update instead of searching again.
        _departed = true;
        if (Engine.GetActiveCells(_grid, TargetFinder.VerifyFishTarget, true, int.MaxValue) is not { } cells) return;
        foreach (var target in GetTargetCellsSortedByPriority(cells).Take(_fishNum)) OnFishDeparted(target);
        Effects?.ShowEffectAndDestroy("Effects/Particle/cloverB/cloverB_split", _cell.row, _cell.col);
        SoundManager.QuadBombExplode();
    }

    /// <summary>Of equally good cells those that the first one's blast leaves out come before the others.</summary>
    IEnumerable<CellModel> GetTargetCellsSortedByPriority(CellModel[] cells)
    {
        foreach (var finder in _targetFinders) finder.Setup();
        // The scores are fixed here, before the first departure adds a claim, so the order doesn't
        // shift while the fish are sent off.
        var rated = Array.ConvertAll(cells, c => (cell: c, score: fishMarkedCells.Rate(c, _targetFinders, _cell)));
        var best = rated.MaxBy(static c => c.score).cell;
        // False sorts before true and the sort is stable, so the best cell stays first. With
        // horizontal fish, equal scores and the best cell in row 4, another cell of row 4 goes
        // behind one in row 7.
        return rated.OrderByDescending(static c => c.score).ThenBy(c => c.cell != best && IsHitFrom(best, c.cell)).Select(static c => c.cell);
    }

    bool IsHitFrom(CellModel first, CellModel cell) => _fishBombType switch
    {
        BombType.Horizontal => cell.row == first.row,
        BombType.Vertical => cell.col == first.col,
        BombType.Square => cell.pos.DistanceTo(first.row, first.col) <= 1,
        _ => false,
    };

    void OnFishDeparted(CellModel target)
    {
        // Only columns count: a target one column away takes 0.75 s however far its row is, one
        // two columns away 0.9 s.
        var isNear = Math.Abs(target.col - _cell.col) < 2;
        var time = isNear ? NearTime : FarTime;
        _flights.Depart(target, time);
        Effects?.ShowFlyingFish(_element.color, _fishBombType, _cell, target.pos, isNear, time);
    }

    void OnFishArrived(CellModel target)
    {
        // The camera may have gone on.
        if (!_grid.IsActiveCell(target)) return;
        switch (_fishBombType)
        {
            case BombType.Horizontal or BombType.Vertical:
                _engine.TriggerBarExplode(target, _fishBombType, _cell);
                break;
            case BombType.Square:
                _engine.TriggerSquareExplode(target, 1);
                break;
            default:
                if (target.element is { IsJellyOrMarkedJelly: true }) SoundManager.ElimJelly();
                _engine.EliminateCell(target, ElimSource.Bomb, jamSourceCell: _cell);
                _engine.StartSideEliminate();
                break;
        }
        Effects?.ShowEffectAndDestroy("Effects/Particle/cloverB/cloverB_break", target.row, target.col);
    }

    public override void Done()
    {
        // At a normal end nothing is in the air; if the command ends early, this gives back claims
        // that would go on lowering those cells' scores for other fish.
        _flights.End();
        if (_element.notElim) LeavePlainPiece(_element);
        base.Done();
    }
}

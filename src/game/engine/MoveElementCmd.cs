/*
 * Steps a piece from waypoint to waypoint until it stands on its target cell. Start takes speed
 * and unused distance from the piece's moveInfo and asks UpdateNextPos for the first waypoint;
 * each Update then turns time into distance and spends it, with ChangePosition moving the piece
 * and UpdateNextPos choosing the next point or calling Done. The row and column of the model, not
 * the drawn position, decide which waypoint follows.
 */
namespace Brisklume;

/// <summary>
/// Carries a piece on by one cell of its stream, or out of a generator, through a portal or past shafts. On the board it changes
/// cells halfway; speed and way left over go into its next move.
/// </summary>
public sealed class MoveElementCmd : BaseCommand
{
    /// <summary>Just inside the edge of a cell.</summary>
    const float Edge = 0.499f;

    readonly Engine _engine;
    readonly GridModel _gridModel;
    readonly CellModel _targetCell;
    readonly float _acceleration, _maxSpeed;

    ElementModel _elemModel;
    Element? _elemView;
    Vector2 _direction, _pos, _nextPos;

    /// <summary>The generator that the piece still has to reach.</summary>
    CellModel? _genCell;
    bool _isCrossing;

    public MoveElementCmd(Engine engine, ElementModel element, Vector2 direction, CellModel targetCell, CellModel? generatorCell, Vector2 from)
    {
        (_engine, _gridModel, _elemModel, _direction, _targetCell, _genCell, _pos) = (engine, engine.grid!, element, direction, targetCell, generatorCell, from);
        (_acceleration, _maxSpeed) = (engine.MoveSpeed.Acceleration, engine.MoveSpeed.MaxVelocity);
        isGenCellArrived = generatorCell == null;
        FindView();
    }

    /// <summary>The piece has left its generator, and so room for the next one.</summary>
    public bool isGenCellArrived { get; private set; }

    public int currRow => _elemModel.row;
    public int currCol => _elemModel.col;
    public Vector2 currViewPos => _pos;

    (int row, int col) Step => ((int)_direction.Y, (int)_direction.X);

    void FindView() => _elemView = _engine.currGridView?.GetElement(_elemModel);

    public override void Start()
    {
        var info = _elemModel.moveInfo;
        _elemModel.isMoving = true;
        info.destCell = _targetCell;
        var begins = info.velocity == 0;
        if (begins) info.velocity = _engine.MoveSpeed.InitialVelocity;
        if (_elemView is { CanShowFallingOrDroppedAnim: true } view && (begins || _direction != info.moveEndDirection)) view.ShowFallingAnim(_direction);
        if (_genCell != null || _engine.currGridView?.IsCut(_targetCell.pos) == true) _elemView?.BeginMaskedMove();
        if (info.lengthLeft > 0)
        {
            _pos += _direction * info.lengthLeft;
            info.lengthLeft = 0;
            _elemView?.PlaceAt(_pos);
        }
        UpdateNextPos();
    }

    void UpdateNextPos()
    {
        var at = new Vector2(_elemModel.col, _elemModel.row);
        // Second half of a crossing: Cross has already put the piece at the edge of the exit cell,
        // so the waypoint is the centre of the cell it now stands in.
        if (_isCrossing)
        {
            _isCrossing = false;
            _nextPos = at;
            if (_gridModel.GetCellAt(_elemModel.position) is { isOutTeleporter: true }) SoundManager.ThroughOutTeleporter();
            return;
        }
        if (_genCell == null && _elemModel.position == _targetCell.pos)
        {
            Done();
            return;
        }
        _nextPos = at + _direction;
        var (dRow, dCol) = Step;
        if (dRow != 0 && dCol != 0) return;
        if (_genCell != null)
        {
            // Cleared one cell early, so that the step onto the generator's cell already claims
            // that cell in ChangePosition; until then only the piece's own row and column change.
            if (_elemModel.row + dRow == _genCell.row && _elemModel.col + dCol == _genCell.col) _genCell = null;
            return;
        }
        isGenCellArrived = true;
        if (_gridModel.GetCellAt(_elemModel.position) is not { isInTeleporter: true }
            && _gridModel.GetCellAt(_elemModel.row + dRow, _elemModel.col + dCol) is not { isShaft: true }) return;
        _isCrossing = true;
        // Only as far as the edge, half a cell on; there Update calls Cross instead of walking to
        // the next centre.
        _nextPos = at + _direction / 2;
        _elemView?.BeginMaskedMove();
    }

    public override void Update(float deltaTime)
    {
        if (isDone) return;
        // A piece may be exchanged while it moves, even more than once, so the chain is followed
        // to its last one before death and speed are read.
        while (_elemModel.alternateElement is { } born)
        {
            _elemModel = born;
            FindView();
        }
        if (_elemModel.isDead)
        {
            Done();
            return;
        }
        var info = _elemModel.moveInfo;
        var velocity = MathF.Min(info.velocity + _acceleration * deltaTime, _maxSpeed);
        // Mean of old and new speed times the time: from 4 to 6 cells a second in 0.1 seconds
        // gives 0.5 cells.
        var distance = (info.velocity + velocity) / 2 * deltaTime;
        info.velocity = velocity;
        while (distance > 0)
        {
            if (isDone)
            {
                // With 0.3 cells to the target and 0.5 to spend, 0.2 are kept for the Start of the
                // next move.
                info.lengthLeft = distance;
                return;
            }
            var pos = _pos + _direction * distance;
            // How far pos lies past the waypoint, negative when short of it. The sign of the step
            // makes it work both ways: going up to row 4, a pos of 3.9 gives 0.1. A diagonal step
            // covers rows and columns alike, so rows suffice.
            var beyond = Step.row != 0 ? (pos.Y - _nextPos.Y) * Step.row : (pos.X - _nextPos.X) * Step.col;
            if (beyond < 0)
            {
                ChangePosition(pos);
                return;
            }
            if (!ChangePosition(_isCrossing ? Cross() : _nextPos)) return;
            UpdateNextPos();
            distance = beyond;
        }
    }

    /// <summary>Where the piece comes out, flowing as the cell there does.</summary>
    Vector2 Cross()
    {
        if (_gridModel.GetCellAt(_elemModel.position)?.next is not { } exit) return _nextPos;
        _direction = exit.inDirection == default ? exit.direction : exit.inDirection;
        // With Edge at 0.499 the place still rounds to the exit cell: flowing down into row 5 it
        // is 4.501, flowing up 5.499.
        return new Vector2(exit.col, exit.row) - Edge * _direction;
    }

    /// <summary>False when a slower piece is in the way; the mover takes on its speed.</summary>
    bool ChangePosition(Vector2 pos)
    {
        var (row, col) = ((int)MathF.Round(pos.Y, MidpointRounding.AwayFromZero), (int)MathF.Round(pos.X, MidpointRounding.AwayFromZero));
        if (row != _elemModel.row || col != _elemModel.col)
        {
            if (_genCell == null && _gridModel.GetCellAt(row, col) is { } entered)
            {
                // A living piece in the way leaves position and cells untouched, so the next
                // Update tries again; a dead one is simply replaced.
                if (entered.element is { isDead: false } other && other != _elemModel)
                {
                    _elemModel.moveInfo.CheckThenSyncVelocity(other.moveInfo);
                    return false;
                }
                if (_gridModel.GetCellAt(_elemModel.position) is { } left)
                {
                    if (left.element == _elemModel) left.ReplaceElement(null);
                    TakeSoundFlag(left);
                }
                entered.ReplaceElement(_elemModel);
                TakeSoundFlag(entered);
            }
            _elemModel.SetPosition(row, col);
        }
        _pos = pos;
        _elemView?.PlaceAt(_pos);
        return true;
    }

    void TakeSoundFlag(CellModel cell)
    {
        _elemModel.soundFlag |= cell.hasSoundFlag;
        cell.hasSoundFlag = false;
    }

    /// <summary>
    /// Reached at the target or when the piece dies on the way. Either way the generator counts as
    /// left, but only a living piece is put into the target cell.
    /// </summary>
    public override void Done()
    {
        isGenCellArrived = true;
        if (_elemModel.isDead)
        {
            _targetCell.ForbidToReceive();
            _engine.SetCellRecvDelayTime(_targetCell, 0);
        }
        else Arrive();
        base.Done();
    }

    void Arrive()
    {
        _elemModel.isMoving = false;
        _targetCell.AddElement(_elemModel);
        _elemModel.UpdateMinPosWeight(_targetCell);
        _elemModel.moveInfo.moveEndDirection = _direction;
        _elemView?.EndMaskedMove();
        _engine.OnMoveDone(_elemModel, _direction);
    }
}

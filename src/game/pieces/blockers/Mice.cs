namespace Brisklume;

/// <summary>The mice that were startled and have no house yet.</summary>
public sealed class MiceHelper
{
    readonly List<MouseModel> _wildMice = [];

    /// <summary>Somebody hit the house of a mouse. One that is running takes no notice.</summary>
    /// <param name="collect">A spoon catches it at once.</param>
    public void MouseTouched(MouseModel mouse, bool collect)
    {
        if (mouse.fromCell.mouseState == MouseState.MouseMoving) return;
        if (collect)
        {
            CollectMouse(mouse);
            return;
        }
        // It may have come here only just now.
        _wildMice.RemoveAll(wild => wild.collectionModel == mouse.collectionModel);
        _wildMice.Add(mouse);
    }

    public void RemoveWildMouse(MouseModel mouse) => _wildMice.Remove(mouse);
    public void ClearWildMouse() => _wildMice.Clear();

    /// <summary>Each looks for a house. One that finds none is caught.</summary>
    public void Update()
    {
        for (var i = _wildMice.Count - 1; i >= 0; i--)
        {
            if (_wildMice[i] is not { toCell: null } mouse) continue;
            mouse.toCell = TryFindMouseTarget(mouse.fromCell);
            if (mouse.toCell != null) Engine.Instance.StartMouseMoveCmd(mouse);
            else CollectMouse(mouse);
        }
    }

    /// <summary>A house beside it with room, or its own if that still stands.</summary>
    static CellModel? TryFindMouseTarget(CellModel from)
    {
        var (grid, sides) = (Engine.Instance.grid, Engine.SIDE_DIRECTIONS);
        for (int first = Rng.Range(0, sides.Length), i = 0; i < sides.Length; i++)
            if (grid.GetActiveCellByDirection(from.row, from.col, sides[(first + i) % sides.Length]) is { CanHideNewMice: true } house && !grid.IsBorderBlock(from, house))
                return house;
        return from.CanHideMice ? from : null;
    }

    void CollectMouse(MouseModel mouse)
    {
        var (engine, model) = (Engine.Instance, mouse.collectionModel);
        _wildMice.Remove(mouse);
        engine.grid.collections.Remove(model);
        mouse.fromCell.collectionModel = null;
        engine.level?.TryAddElimItemToTargets(ItemType.Collection, (int)CollectionType.Mice, ElementColor.None);
        LevelController.current.Alive()?.PlayCollectionAnim(model);
    }
}

/// <summary>A mouse runs into the house beside it. If that is gone when it comes there, it is caught out in the open.</summary>
public sealed class MouseMoveCmd(MouseModel mouse, MiceHelper mice) : PieceCommand
{
    const float ToTheDoor = 0.5333333f, AllTheWay = 1, EnterTime = 0.1666667f, MOVE_ANIM_LENGTH = 0.7f;

    enum Step { Runs, FindsNoDoor, Enters }

    readonly CellModel _from = mouse.fromCell, _to = mouse.toCell!;
    Collection? _view;
    Step _step;
    float _time;

    Vector2 Way => new(_to.col - _from.col, _to.row - _from.row);

    public override void Start()
    {
        _from.mouseState = _to.mouseState = MouseState.MouseMoving;
        SoundManager.MouseMove();
        if (Board is not { } board) return;
        board.GetElement(_from.element)?.ShowMouseLeft();
        _view = board.GetCollection(mouse.collectionModel);
        _view?.ShowRun(board, _from.pos, Way, ToTheDoor + EnterTime);
    }

    public override void Update(float deltaTime)
    {
        _time += deltaTime;
        if (_step == Step.Runs && _time > ToTheDoor)
        {
            _step = _to.CanHideMice ? Step.Enters : Step.FindsNoDoor;
            if (_step == Step.Enters) Enter();
        }
        else if (_step == Step.FindsNoDoor && _time > AllTheWay)
        {
            Move();
            (mouse.fromCell, mouse.toCell) = (_to, null);
            Done();
        }
        else if (_step == Step.Enters && _time > ToTheDoor + MOVE_ANIM_LENGTH)
        {
            mice.RemoveWildMouse(mouse);
            Done();
        }
    }

    void Enter()
    {
        Move();
        _view?.ShowHide(EnterTime);
        Board?.GetElement(_to.element)?.ShowMouseMoveAnim(Way);
    }

    void Move()
    {
        var model = mouse.collectionModel;
        (_from.collectionModel, _to.collectionModel) = (null, model);
        _from.mouseState = _to.mouseState = MouseState.Empty;
        Board?.MoveCollection(model, _from.row, _from.col, _to.row, _to.col);
        (model.row, model.col) = (_to.row, _to.col);
    }
}

/// <summary>There is no room in the neighbourhood: it hides again where it was, unless that has gone by then.</summary>
public sealed class MouseMoveBackCmd(MouseModel mouse, MiceHelper mice) : PieceCommand
{
    const float WAIT_TIME = 1, MOVE_ANIM_LENGTH = 0.7f;

    float _time;
    bool _isHidden;

    public override void Start() => mouse.fromCell.mouseState = MouseState.MouseMoving;

    public override void Update(float deltaTime)
    {
        _time += deltaTime;
        if (!_isHidden && _time > WAIT_TIME)
        {
            mouse.fromCell.mouseState = MouseState.Empty;
            if (_isHidden = mouse.fromCell.CanHideMice) Board?.GetElement(mouse.fromCell.element)?.ShowMouseMoveAnim(default);
            else
            {
                mouse.toCell = null;
                Done();
            }
        }
        else if (_time > WAIT_TIME + MOVE_ANIM_LENGTH)
        {
            mice.RemoveWildMouse(mouse);
            Done();
        }
    }
}

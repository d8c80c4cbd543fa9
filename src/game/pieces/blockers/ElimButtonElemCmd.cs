namespace Brisklume;

/// <summary>Buttons of one group hang on a string. With the last hit on one of them all go, those that are nearer to it first.</summary>
public sealed class ElimButtonElemCmd(ElementModel button, int targetIndex) : ElimElementCmd(button, targetIndex)
{
    const float BUTTON_CELL_RECV = 0.5f, BOOM_INTERVAL = 0.17f;

    /// <summary>What is still to go, by its distance from the first.</summary>
    readonly Queue<IGrouping<int, CellModel>> _rings = [];
    float _time;

    public override void Start()
    {
        base.Start();
        if (!_element.isDead)
        {
            Board?.ShakeButtonLines(_element.position);
            return;
        }
        _engine.SetCellRecvDelayTime(_element.range, BUTTON_CELL_RECV);
        Board?.BreakButtonLines(_element.position);
        foreach (var ring in (Engine.GetActiveCells(_grid, VerifyButtonWithSameId, false, int.MaxValue) ?? []).GroupBy(Distance).OrderBy(static ring => ring.Key))
        {
            foreach (var cell in ring) cell.element!.elimLocker = _element;
            _rings.Enqueue(ring);
        }
    }

    bool VerifyButtonWithSameId(CellModel cell) => cell is { obstacle: null, element: { isButton: true } other } && other.subType == _element.subType;
    int Distance(CellModel cell) => cell.pos.DistanceTo(_element.row, _element.col);

    public override void Update(float deltaTime)
    {
        _time += deltaTime;
        if (_rings.Count > 0 && _time > BOOM_INTERVAL)
        {
            _time -= BOOM_INTERVAL;
            foreach (var cell in _rings.Dequeue()) Boom(cell);
        }
        if (_rings.Count == 0) Done();
    }

    /// <summary>However many hits it still stands, this one is the last, and it shows the whole fall.</summary>
    void Boom(CellModel cell)
    {
        if (cell.element is not { isButton: true } other) return;
        var hp = other.hp;
        (other.elimLocker, other.hp) = (null, 1);
        _engine.EliminateCell(cell, ElimSource.Undefined, elimSilently: true);
        _engine.SetCellRecvDelayTime(cell, BUTTON_CELL_RECV);
        other.lastHp = hp;
        Board?.GetElement(other)?.OnHPChange();
        Board?.BreakButtonLines(cell.pos);
    }
}

namespace Brisklume;

/// <summary>A key flies to the door whose turn it is and opens a padlock there. Without a door it goes like any other piece.</summary>
public sealed class ElimKeyCmd(ElementModel key, int targetIndex) : ElimElementCmd(key, targetIndex)
{
    const float FLY_TIME_MIN = 1, FLY_TIME_MAX = 1.8f, Landing = 0.15f, Turning = 0.1f, Opening = 1;

    ElementModel? _door;
    float _flyTime, _time;
    bool _hasEliminatedDoor;

    public override void Start()
    {
        _door = _grid.GetDoor();
        if (_door == null)
        {
            base.Start();
            return;
        }
        _engine.SetCellRecvDelayTime(_element.range, Engine.RecvDelay);
        var time = FlightTime(_element.position, _door.position, FLY_TIME_MIN, FLY_TIME_MAX);
        _flyTime = MathF.Max(_grid.KeysTo(_door).CorrectFlyTime(time), Landing);
        (_view.Alive() as ElementKey)?.Fly(ViewOf(_door) as ElementDoor, _flyTime);
    }

    public override void Update(float deltaTime)
    {
        _time += deltaTime;
        if (_door == null || _time > _flyTime + Opening) Done();
        else if (!_hasEliminatedDoor && _time > _flyTime + Turning) EliminateDoor(_door);
    }

    /// <summary>It may have been opened by something else meanwhile. What lies over it is in no key's way, since each door gets only as many as it needs.</summary>
    void EliminateDoor(ElementModel door)
    {
        _hasEliminatedDoor = true;
        if (_grid.GetCellAt(door.position) is not { } cell || cell.element != door) return;
        (_view.Alive() as ElementKey)?.Open();
        _engine.HitElement(cell, door, ElimSource.None);
    }
}

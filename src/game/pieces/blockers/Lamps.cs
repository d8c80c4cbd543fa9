namespace Brisklume;

/// <summary>A lamp that is off until it is hit. Lit, it waits for the others.</summary>
public sealed class ElementLamp : Element
{
    public override void ShowStillAnim() => ShowAnim("still", true);

    public void SwitchOn()
    {
        SoundManager.PlayLampSound(SoundManager.LampSoundType.TurnOn, 0);
        EffectController.current?.PlayElimElementEffect(this);
        UpdateAnimSkin();
        Show("strike");
    }

    /// <summary>It is on already.</summary>
    public void ShowHeld() => Show("affected");

    /// <summary>Its turn comes soon.</summary>
    public void DelayToDie() => ShowAnim("wait", true);

    void Show(string animation)
    {
        ShowAnim(animation);
        AddAnim("still", true);
    }
}

/// <summary>
/// The first hit switches a lamp on. A hit that finds all of them on puts them out for good, those that are nearer to it first; another
/// such hit begins that anew.
/// </summary>
public sealed class ElimLampCmd(ElementModel lamp) : PieceCommand
{
    const float FirstDies = 0.6f, DIE_SPREAD_DLEAY = 0.05f, EndTime = 0.5f;

    static ElimLampCmd? _latest;

    readonly List<(ElementModel Lamp, float Time)> _waiting = [];
    float _time;

    public override void Start()
    {
        var view = ViewOf(lamp) as ElementLamp;
        if (lamp.isDead)
        {
            _engine.SetCellRecvDelayTime(lamp.range, Engine.RecvDelay);
            view?.OnHPChange();
            return;
        }
        if (lamp.isInvincible) view?.ShowHeld();
        else
        {
            lamp.isInvincible = true;
            view?.SwitchOn();
        }
        var lamps = Engine.GetActiveCells(_grid, static cell => cell.element is { type: ElementType.Lamp }, false, int.MaxValue) ?? [];
        if (lamps.All(static cell => cell.element!.isInvincible)) CollectAllLamps(lamps);
    }

    void CollectAllLamps(CellModel[] lamps)
    {
        _latest = this;
        foreach (var cell in lamps)
        {
            _waiting.Add((cell.element!, FirstDies + DIE_SPREAD_DLEAY * Math.Max(Math.Abs(cell.row - lamp.row), Math.Abs(cell.col - lamp.col))));
            (ViewOf(cell.element) as ElementLamp)?.DelayToDie();
        }
    }

    public override void Update(float deltaTime)
    {
        if (isDone) return;
        if (_waiting.Count == 0 || _latest != this)
        {
            Done();
            return;
        }
        var before = _time;
        _time += deltaTime;
        if (before < FirstDies && _time >= FirstDies) SoundManager.PlayLampSound(SoundManager.LampSoundType.ClearAndCollect, 0);
        foreach (var (other, time) in _waiting)
            if (before < time && _time >= time) Die(other);
        if (_time > _waiting.Max(static w => w.Time) + EndTime) Done();
    }

    void Die(ElementModel other)
    {
        if (_grid.GetCellAt(other.position) is not { } cell || cell.element != other) return;
        other.isInvincible = false;
        _engine.EliminateCell(cell, ElimSource.Undefined);
    }
}

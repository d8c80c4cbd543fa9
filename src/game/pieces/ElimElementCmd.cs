namespace Brisklume;

/// <summary>Shows one hit of a piece, and keeps its cells closed while it is seen. What its view begins runs on when the command is done.</summary>
public class ElimElementCmd(ElementModel element, int targetIndex) : PieceCommand
{
    protected readonly ElementModel _element = element;

    /// <summary>The level target that it counts for, or -1.</summary>
    protected readonly int _targetIndex = targetIndex;
    protected readonly Element? _view = Engine.Instance.currGridView?.GetElement(element);

    public override void Start()
    {
        _engine.SetCellRecvDelayTime(_element.range, SpecifyCellRecvDelay());
        if (_view.Alive() is not { } view) return;
        if (_element.isTrigger) view.OnTriggerCDChange();
        if (_element.isInvincible) view.ShowAnim("affected");
        else if (_element.hp != _element.lastHp) view.OnHPChange();
    }

    float SpecifyCellRecvDelay() => _element.type switch
    {
        ElementType.AntiqueBox => GameConfig.ANTIQUEBOX_RECV_DELAY,
        ElementType.MiceBox => GameConfig.MICEBOX_RECV_DELAY,
        ElementType.FireWork => GameConfig.FIREWORK_RECV_DELAY,
        ElementType.FlyMob => GameConfig.FLYMOB_RECV_DELAY,
        // It shows itself before it flies to its target.
        ElementType.Door when _targetIndex >= 0 => GameConfig.DOOR_RECV_DELAY,
        _ => Engine.RecvDelay,
    };

    public override void Update(float deltaTime) => Done();
}

using WqKit;

namespace Brisklume;

/// <summary>Gives more moves. They count at once; a copy of the piece brings them to the counter.</summary>
public sealed class ElimAddStepElemCmd(ElementModel element, int targetIndex) : ElimElementCmd(element, targetIndex)
{
    const float ShowTime = 0.84f;

    public override void Update(float deltaTime)
    {
        if (_view.Alive() != null && EffectController.current is { } effects) StartFly(effects);
        Done();
    }

    public override void Done()
    {
        if (LevelController.current.Alive() is { PlayStep: not LevelPlayStep.JammingTime, level: { } level }) level.moves += _element.subType;
        base.Done();
    }

    void StartFly(EffectController effects)
    {
        var copy = AssetUtility.CreateElement(_element);
        copy.Object.SetParent(effects.uiEffectsHolder, keepWorld: false);
        copy.Object.Position = _view!.Object.Position;
        copy.ShowAnim("AddStep_show");
        effects.ShowEffectAndDestroy("Effects/Particle/target/target_flying", _element.row, _element.col, duration: 2);
        effects.After(ShowTime, () => effects.ItemFlyToTargetByAnimCurve(copy.Object, -1, true, 0, EffectController.CURVE_COLLECTION, UpdateMoveDisplay, false, false));
    }

    static void UpdateMoveDisplay() => EventManager.ExecuteEvent(LevelTopBar.MOVES_START_UPDATE, LevelController.current.Alive()?.level?.moves ?? 0);
}

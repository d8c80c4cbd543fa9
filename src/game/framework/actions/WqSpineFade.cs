/*
 * Sets the alpha of the target straight from the progress of the action: upwards for the fade in,
 * downwards for the fade out. Reverse of either action gives the other one with the same duration.
 * The states keep nothing, so the alpha that the object had before is not taken into account.
 */
namespace WqKit;

/// <summary>Fades in skeletons and all else that the object and those below it show.</summary>
public class WqSpineFadeIn(float duration) : WqFiniteTimeAction(duration)
{
    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqSpineFadeInState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqSpineFadeOut(Duration);
}

public class WqSpineFadeInState(WqSpineFadeIn action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    public override void Update(float time) => WqExtension.SetAlpha(Target.Alive(), time);
}

/// <summary>Fades them out.</summary>
public class WqSpineFadeOut(float duration) : WqFiniteTimeAction(duration)
{
    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqSpineFadeOutState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqSpineFadeIn(Duration);
}

public class WqSpineFadeOutState(WqSpineFadeOut action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    /// <summary>
    /// At a quarter of the time alpha is 0.75.
    /// </summary>
    public override void Update(float time) => WqExtension.SetAlpha(Target.Alive(), 1 - time);
}

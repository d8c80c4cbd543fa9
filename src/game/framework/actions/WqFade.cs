/*
 * Animates a scene object's opacity. An action only holds the settings; StartAction makes a state,
 * whose Begin resets the time and whose inherited Step turns elapsed time into the progress that
 * Update writes as opacity. Fading in and out follow from progress alone and reverse each other,
 * while WqFadeTo depends on the opacity found at Begin, and its Reverse throws.
 */
namespace WqKit;

/// <summary>Fades in from nothing, whatever the opacity was.</summary>
public class WqFadeIn(float duration) : WqFiniteTimeAction(duration)
{
    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqFadeInState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqFadeOut(Duration);
}

public class WqFadeInState(WqFadeIn action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    /// <summary>
    /// The first step has progress 0, so an opaque object vanishes at once before it fades in.
    /// </summary>
    public override void Update(float time) => Target.setOpacity(time);
}

/// <summary>Fades out from full opacity, whatever it was.</summary>
public class WqFadeOut(float duration) : WqFiniteTimeAction(duration)
{
    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqFadeOutState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqFadeIn(Duration);
}

public class WqFadeOutState(WqFadeOut action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    public override void Update(float time) => Target.setOpacity(1 - time);
}

/// <summary>Fades from what there is to this opacity.</summary>
public class WqFadeTo(float duration, float opacity) : WqFiniteTimeAction(duration)
{
    public float ToOpacity { get; set; } = opacity;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqFadeToState(this, target);
    public override WqFiniteTimeAction Reverse() => throw new NotImplementedException();
}

public class WqFadeToState(WqFadeTo action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    public float FromOpacity { get; set; }
    /// <summary>
    /// Copied when the state is made: a later change to the action does not reach it, even if the
    /// state is begun again.
    /// </summary>
    public float ToOpacity { get; set; } = action.ToOpacity;

    protected internal override void Begin()
    {
        base.Begin();
        FromOpacity = Target.getOpacity();
    }

    /// <summary>
    /// From 0.8 to 0.2, progress 0.5 gives 0.8 - 0.6 * 0.5 = 0.5.
    /// </summary>
    public override void Update(float time) => Target.setOpacity(FromOpacity + (ToOpacity - FromOpacity) * time);
}

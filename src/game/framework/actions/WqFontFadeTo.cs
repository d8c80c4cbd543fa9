/*
 * Fades the Text component found on the target from the opacity it has at Begin to a given one, in
 * a straight line over the inherited progress; Reverse throws.
 */
namespace WqKit;

/// <summary>Fades the object's own text, and goes on while that exists.</summary>
public class WqFontFadeTo(float duration, float opacity) : WqFiniteTimeAction(duration)
{
    public float ToOpacity { get; set; } = opacity;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqFontFadeToState(this, target);
    public override WqFiniteTimeAction Reverse() => throw new NotImplementedException();
}

public class WqFontFadeToState(WqFontFadeTo action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    public float FromOpacity { get; set; }
    public float ToOpacity { get; set; } = action.ToOpacity;

    Text? _text;

    protected internal override void Begin()
    {
        base.Begin();
        // Looked up once per Begin and kept for all steps, so a Text that is added or replaced
        // meanwhile is not picked up until the state begins again.
        _text = Target.Alive()?.Get<Text>();
        FromOpacity = _text.getOpacity();
    }

    public override void Update(float time) => _text.setTextOpacity(FromOpacity + (ToOpacity - FromOpacity) * time);
}

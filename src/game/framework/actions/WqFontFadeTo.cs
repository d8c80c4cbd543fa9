namespace WqKit;

/// <summary>Fades the object's own text, and goes on while that exists.</summary>
public class WqFontFadeTo(float duration, float opacity) : WqFiniteTimeAction(duration)
{
    public float ToOpacity { get; set; } = opacity;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqFontFadeToState(this, target);
    public override WqFiniteTimeAction Reverse() => throw new NotImplementedException();
}

public class WqFontFadeToState : WqFiniteTimeActionState
{
    public float FromOpacity { get; set; }
    public float ToOpacity { get; set; }

    readonly Text? _text;

    public WqFontFadeToState(WqFontFadeTo action, SceneObject? target) : base(action, target)
    {
        _text = target.Alive()?.Get<Text>();
        (FromOpacity, ToOpacity) = (_text.getOpacity(), action.ToOpacity);
    }

    public override void Update(float time) => _text.setTextOpacity(FromOpacity + (ToOpacity - FromOpacity) * time);
}

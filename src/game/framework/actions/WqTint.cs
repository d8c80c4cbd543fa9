/*
 * Changes a renderer's colour over time, either to a fixed colour or by a fixed amount. Both
 * states read the colour in Begin and compute each update from that start, so updates don't add up
 * and Begin must run before Update. Only the change by an amount can be reversed, with its deltas
 * negated.
 */
namespace WqKit;

/// <summary>Changes the colour of the object's renderer to this one, and makes it opaque.</summary>
public class WqTintTo(float duration, float red, float green, float blue) : WqFiniteTimeAction(duration)
{
    public Color ColorTo { get; set; } = new(red, green, blue);

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqTintToState(this, target);
    public override WqFiniteTimeAction Reverse() => throw new NotImplementedException();
}

public class WqTintToState(WqTintTo action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    public Color ColorFrom { get; set; }
    /// <summary>
    /// Taken when the state is made; changing the action's colour later doesn't affect a running
    /// state.
    /// </summary>
    public Color ColorTo { get; set; } = action.ColorTo;

    protected internal override void Begin()
    {
        base.Begin();
        ColorFrom = Target.getColor();
    }

    /// <summary>
    /// Lerp blends alpha too, so it is set to 1 afterwards.
    /// </summary>
    public override void Update(float time) => Target.setColor(Color.Lerp(ColorFrom, ColorTo, time).WithAlpha(1));
}

/// <summary>Adds this much to each part of the colour, and makes it opaque.</summary>
public class WqTintBy(float duration, float deltaRed, float deltaGreen, float deltaBlue) : WqFiniteTimeAction(duration)
{
    public float DeltaR { get; set; } = deltaRed;
    public float DeltaG { get; set; } = deltaGreen;
    public float DeltaB { get; set; } = deltaBlue;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqTintByState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqTintBy(Duration, -DeltaR, -DeltaG, -DeltaB);
}

public class WqTintByState(WqTintBy action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    readonly float _deltaR = action.DeltaR, _deltaG = action.DeltaG, _deltaB = action.DeltaB;
    Color _from;

    protected internal override void Begin()
    {
        base.Begin();
        _from = Target.getColor();
    }

    /// <summary>
    /// Red 0.2 with a delta of 0.4 is 0.4 at half time and 0.6 at the end.
    /// </summary>
    public override void Update(float time) =>
        Target.setColor(new(_from.R + _deltaR * time, _from.G + _deltaG * time, _from.B + _deltaB * time));
}

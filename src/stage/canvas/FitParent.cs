using System.Numerics;

namespace Stage;

/// <summary>
/// Keeps something readable whatever the window's size: in a small window it grows for as long as the parent has room, and what
/// needs more room than that shrinks into it.
/// </summary>
public sealed class FitParent : Component
{
    /// <summary>Pixels of the screen that a design pixel should have at least.</summary>
    public float Readable = 0.75f;

    /// <summary>Kept free on each side, in pixels of the object itself: what it has hanging over its edges needs room, too.</summary>
    public Vector2 Margin = new(40, 56);

    (Vector2 Own, Vector2 Parent, float Pixels) _seen;

    protected override void OnEnable() => Fit();
    protected override void OnLateUpdate() => Fit();

    /// <summary>Fits it now, also when something else has scaled it meanwhile.</summary>
    public void FitAnew()
    {
        _seen = default;
        Fit();
    }

    void Fit()
    {
        if (Object is not { Rect.Size: var own, Parent.Rect.Size: { X: > 0, Y: > 0 } parent } || Canvas.Above(Object)?.Top is not { } canvas) return;
        if (_seen == (own, parent, canvas.ScaleFactor)) return;
        _seen = (own, parent, canvas.ScaleFactor);
        var room = parent / (own + 2 * Margin);
        var scale = MathF.Min(MathF.Max(1, Readable / canvas.ScaleFactor), MathF.Min(room.X, room.Y));
        Object.LocalScale = new(scale, scale, 1);
    }
}

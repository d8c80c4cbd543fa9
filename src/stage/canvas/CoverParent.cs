using System.Numerics;

namespace Stage;

/// <summary>Scales a picture up or down until it just covers the parent, whatever the parent's shape.</summary>
public sealed class CoverParent : Component
{
    /// <summary>The point that stays as near to the middle as the edges allow, in fractions of the picture.</summary>
    public Vector2 Focus = new(0.5f);

    (Vector2 Own, Vector2 Parent) _seen;

    protected override void OnEnable() => Fit();
    protected override void OnLateUpdate() => Fit();

    void Fit()
    {
        if (Object is not { Rect: { Size: { X: > 0, Y: > 0 } own } rect, Parent.Rect.Size: var parent } || _seen == (own, parent)) return;
        _seen = (own, parent);
        var scale = MathF.Max(parent.X / own.X, parent.Y / own.Y);
        var spare = (own * scale - parent) / 2;
        Object.LocalScale = new(scale, scale, 1);
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new(0.5f), new(0.5f), new(0.5f));
        rect.At = Vector2.Clamp((new Vector2(0.5f) - Focus) * own * scale, -spare, spare);
    }
}

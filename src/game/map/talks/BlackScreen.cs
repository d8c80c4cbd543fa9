namespace Brisklume;

/// <summary>Darkness with a round hole, through which a scene opens, closes or leaps over some time.</summary>
public sealed class BlackScreen : ContentUIBase<BlackScreen>
{
    /// <summary>How large the hole is over time; 1 is as it was drawn.</summary>
    public Curve scaleOutCurve = new(), scaleInCurve = new(), scaleInOutCurve = new();

    /// <summary>The hole, and what is dark on each side of it.</summary>
    public SceneObject hole, left, right, above, below;

    /// <summary>From corner to corner of the largest screen that the hole leaves free as it was drawn.</summary>
    const float FullSize = 2400;

    Curve? _scaleCurve;
    float _time;

    protected override void OnCreate() => _content.SetActive(false);

    public void ZoomOut() => Zoom(scaleOutCurve);
    public void ZoomIn() => Zoom(scaleInCurve);
    public void ZoomInOut() => Zoom(scaleInOutCurve);

    void Zoom(Curve curve)
    {
        (_scaleCurve, _time) = (curve, 0);
        Show();
        UpdateMaskTex(curve.Evaluate(0));
    }

    public override void Hide()
    {
        _scaleCurve = null;
        base.Hide();
    }

    protected override void OnUpdate()
    {
        if (_scaleCurve == null) return;
        _time += Clock.Delta;
        if (_time >= _scaleCurve.End) Hide();
        else UpdateMaskTex(_scaleCurve.Evaluate(_time));
    }

    void UpdateMaskTex(float scale)
    {
        scale *= MathF.Max(1, new Vector2(Object.Rect!.Width, Object.Rect.Height).Length() / FullSize);
        // They overlap, or the edges would show as thin lines.
        hole.LocalScale = new(MathF.Max(scale, 0.001f));
        var away = hole.Rect!.Width / 2 * scale + left.Rect!.Width / 2 - 1 - scale;
        (left.Rect.At, right.Rect!.At, above.Rect!.At, below.Rect!.At) = (new(-away, 0), new(away, 0), new(0, away), new(0, -away));
    }
}

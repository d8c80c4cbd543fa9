namespace Brisklume;

/// <summary>Moves along at the end of a bar's filling.</summary>
public sealed class RollingKnob : Component
{
    public Image filling;

    /// <summary>It turns as it goes.</summary>
    public bool rolls = true;

    float _shown = -1;

    protected override void OnEnable() => Roll();
    protected override void OnLateUpdate() => Roll();

    void Roll()
    {
        if (filling == null || _shown == filling.Fill || Object.Rect is not { } rect || filling.Object.Rect is not { } bar) return;
        _shown = filling.Fill;
        var way = bar.Width * _shown;
        rect.At = rect.At with { X = way - bar.Width / 2 };
        if (rolls) Object.LocalAngles = new(0, 0, -way / (rect.Height / 2) * 180 / MathF.PI);
    }
}

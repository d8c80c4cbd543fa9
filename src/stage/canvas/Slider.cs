namespace Stage;

/// <summary>A value between two others, set by dragging a knob along the rectangle.</summary>
public sealed class Slider : Control, IDraggable
{
    public float Min;
    public float Max = 1;

    /// <summary>Only whole numbers.</summary>
    public bool Whole;

    /// <summary>Setting it keeps it between its bounds and tells <see cref="Changed"/>.</summary>
    [Authored]
    public float Value
    {
        get => _value;
        set => Set(value);
    }

    /// <summary>Stands on the value, as a child of the slider.</summary>
    public SceneObject? Knob;

    /// <summary>Reaches up to the value.</summary>
    public Image? Filling;

    public event Action<float>? Changed;

    float _value;

    public void Set(float value, bool tell = true)
    {
        value = Math.Clamp(Whole ? MathF.Round(value) : value, Min, Math.Max(Min, Max));
        if (value == _value) return;
        _value = value;
        Show();
        if (tell) Changed.Tell(value);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Object.AddRect();
        Set(_value, tell: false);
        Show();
    }

    protected override void OnPress(PointerEvent e) => Follow(e);

    bool IDraggable.TakesDrag(PointerEvent e) => Usable;
    void IDraggable.Dragged(PointerEvent e) => Follow(e);

    float KnobRadius => Knob?.Rect is { } knob ? knob.Width / 2 : 0;

    void Follow(PointerEvent e)
    {
        var (rect, radius) = (Object.Rect!, KnobRadius);
        var way = rect.Width - 2 * radius;
        if (way > 0) Value = Min + (Max - Min) * Math.Clamp((e.In(Object).X - rect.Min.X - radius) / way, 0, 1);
    }

    void Show()
    {
        if (Object.Rect is not { } rect) return;
        var share = Max > Min ? (_value - Min) / (Max - Min) : 0;
        var radius = KnobRadius;
        var x = rect.Min.X + radius + (rect.Width - 2 * radius) * share;
        if (Knob is not null) Knob.LocalPosition = Knob.LocalPosition with { X = x };
        if (Filling is not null) Filling.Fill = (x - rect.Min.X) / Math.Max(rect.Width, 1);
    }
}

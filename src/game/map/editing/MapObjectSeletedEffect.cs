/*
 * Dims and brightens the parts of a thing until Cancel puts their colours back; _colors holds them
 * as they were at Selected.
 */
namespace Brisklume;

/// <summary>The thing whose looks are being chosen pulses softly.</summary>
public sealed class MapObjectSeletedEffect : Component
{
    const float Range = 0.1f, Speed = 4;

    readonly Dictionary<Drawable, Color> _colors = [];
    float _time;

    public static void Selected(SceneObject? thing)
    {
        if (thing == null) return;
        var effect = thing.GetOrAdd<MapObjectSeletedEffect>();
        // Without this, selecting a pulsing thing again would record its dimmed colours as the
        // real ones.
        effect.Restore();
        effect._time = 0;
        foreach (var part in thing.GetAllInChildren<Drawable>()) effect._colors[part] = part.Color;
        effect.Enabled = true;
    }

    public static void Cancel(SceneObject? thing)
    {
        if (thing?.Get<MapObjectSeletedEffect>() is not { } effect) return;
        effect.Restore();
        effect.Enabled = false;
    }

    void Restore()
    {
        foreach (var (part, color) in _colors) part.Color = color;
        _colors.Clear();
    }

    protected override void OnUpdate()
    {
        // The factor swings between 0.9 and 1, starting at 0.95.
        var light = 1 - Range * (MathF.Sin(_time) + 1) / 2;
        // The recorded colour is scaled, not the current one, so the dimming doesn't add up.
        foreach (var (part, color) in _colors) part.Color = new(color.R * light, color.G * light, color.B * light, color.A);
        _time += Clock.Delta * Speed;
    }
}

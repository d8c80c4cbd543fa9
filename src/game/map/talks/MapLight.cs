namespace Brisklume;

/// <summary>The light of the day on a map. It changes for a scene, and after that it is day again. Lamps and fires shine the more, the darker it is.</summary>
public sealed class MapLight : Component
{
    static readonly Dictionary<string, Color> Lights = new() { ["day"] = Color.White, ["evening"] = new(1, 0.8f, 0.66f), ["night"] = new(0.44f, 0.5f, 0.8f) };

    /// <summary>While it isn't day, all of the map is drawn as one, in its colour.</summary>
    SortingGroup _map;

    MapManager _things;
    Color _from = Color.White, _to = Color.White;
    float _time, _length;

    public static bool Has(string light) => Lights.ContainsKey(light);

    /// <param name="light">Day, evening or night.</param>
    public static void Change(MapManager map, string light, float seconds)
    {
        var changed = map.Object.GetOrAdd<MapLight>();
        if (!Lights.TryGetValue(light, out var to) || to == changed._to) return;
        (changed._things, changed._from, changed._to, changed._time, changed._length) = (map, changed.Shown, to, 0, seconds);
        changed.Enabled = changed._map.Enabled = true;
    }

    protected override void OnCreate()
    {
        _map = Object.GetOrAdd<SortingGroup>();
        Enabled = _map.Enabled = false;
    }

    Color Shown => _length > 0 ? Color.Lerp(_from, _to, Math.Min(_time / _length, 1)) : _to;

    /// <summary>It goes on while it is dark: things get new looks meanwhile.</summary>
    protected override void OnUpdate()
    {
        _time += Clock.Delta;
        Show(Shown);
        if (_time >= _length && _to == Color.White) Enabled = _map.Enabled = false;
    }

    void Show(Color color)
    {
        _map.Color = color;
        // The group's colour would darken them as well.
        var shines = new Color(1 / color.R, 1 / color.G, 1 / color.B, Math.Clamp((1 - color.G) * 2, 0, 1));
        foreach (var thing in _things.MapObjects.Values) (thing as MapEnviromentObject)?.Shine(shines);
    }
}

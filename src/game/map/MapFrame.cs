namespace Brisklume;

/// <summary>How far something reaches in the picture of the map, in the space of its <see cref="MapCamera"/>.</summary>
public readonly record struct MapFrame(Vector2 Min, Vector2 Max)
{
    public Vector2 Size => Max - Min;
    public Vector2 Middle => (Min + Max) / 2;

    public MapFrame With(MapFrame other) => new(Vector2.Min(Min, other.Min), Vector2.Max(Max, other.Max));

    /// <summary>Of all drawings; none when nothing is drawn.</summary>
    public static MapFrame? Of(IEnumerable<Sprite> drawings, MapCamera eye)
    {
        MapFrame? all = null;
        foreach (var drawing in drawings)
            foreach (var corner in drawing.Picture?.Outline ?? [])
            {
                var at = eye.WorldToCameraPoint(drawing.Object.ToWorld(new(corner, 0))).AsVector2();
                all = all?.With(new(at, at)) ?? new(at, at);
            }
        return all;
    }
}

/// <summary>What lies over the edges of the picture, in design pixels.</summary>
public readonly record struct MapCover(float Above, float Below)
{
    static readonly MapCover WideScene = new(90, 90), UprightScene = new(90, 480);

    /// <summary>The bars of a scene. In an upright window those who talk stand before its lower part.</summary>
    public static MapCover Scene => Screen.Landscape ? WideScene : UprightScene;

    /// <summary>Counters above, and below the choice of looks or the words of a lesson.</summary>
    public static readonly MapCover Choice = new(120, 330);
}

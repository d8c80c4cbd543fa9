namespace Stage;

/// <summary>
/// Draws everything in the world below it as one thing, at its own layer, order and distance. So a character of many parts
/// never mixes with another. Among themselves the parts are sorted as ever. Its colour, mask and light hold for all of them.
/// </summary>
public sealed class SortingGroup : Drawable
{
    readonly record struct Part(int Rank, float Depth, Drawable Drawable);

    internal readonly DrawableSet Below = new();
    readonly List<Part> _parts = [];

    protected override void OnEnable() => FindPlaces(Object);
    protected override void OnDisable() => FindPlaces(Object);

    protected override void Draw(DrawList list)
    {
        _parts.Clear();
        foreach (var part in Below.InOrder())
            if (part is not null && list.Shows(part)) _parts.Add(new(part.Rank, list.DepthOf(part.Object), part));
        _parts.Sort(static (a, b) => a.Rank != b.Rank ? a.Rank.CompareTo(b.Rank)
            : a.Depth != b.Depth ? b.Depth.CompareTo(a.Depth) : a.Drawable.Id.CompareTo(b.Drawable.Id));
        var tint = list.Tint;
        list.Tint = tint * Color;
        if (list.Tint.A > 0)
            foreach (var part in _parts) Painter.Draw(part.Drawable, list);
        list.Tint = tint;
    }
}

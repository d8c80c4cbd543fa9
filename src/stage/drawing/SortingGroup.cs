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

    /// <summary>The outermost on the object or above it: the one that decides where all of it is drawn.</summary>
    internal static SortingGroup? Outermost(SceneObject? o)
    {
        SortingGroup? found = null;
        for (; o is not null; o = o.Parent) found = o.Get<SortingGroup>() is { Live: true } group ? group : found;
        return found;
    }

    protected override void OnEnable() => FindPlaces(Object);
    protected override void OnDisable() => FindPlaces(Object);

    protected override void Draw(DrawList list)
    {
        _parts.Clear();
        for (var i = 0; i < Below.Count; i++)
            if (list.Shows(Below[i])) _parts.Add(new(Below[i].Rank, list.DepthOf(Below[i].Object), Below[i]));
        _parts.Sort(static (a, b) => a.Rank != b.Rank ? a.Rank.CompareTo(b.Rank)
            : a.Depth != b.Depth ? b.Depth.CompareTo(a.Depth) : a.Drawable.Id.CompareTo(b.Drawable.Id));
        var tint = list.Tint;
        list.Tint = tint * Color;
        if (list.Tint.A > 0)
            foreach (var part in _parts) Painter.Draw(part.Drawable, list);
        list.Tint = tint;
    }
}

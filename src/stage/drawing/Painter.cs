namespace Stage;

/// <summary>Lets every drawable write into a camera's draw list.</summary>
public static class Painter
{
    static readonly DrawableSet World = new();

    /// <summary>How many things the cameras look at, each canvas and each group counting as one; for meters.</summary>
    public static int Count => World.Count;

    /// <summary>Gives a drawable to whoever has to draw it: the canvas that it is on, a group around it, or else the painter.</summary>
    internal static void Place(Drawable drawable, SortingGroup? group)
    {
        if (drawable.Canvas is null) (group?.Below ?? World).Take(drawable);
        else if (drawable is Canvas { OwnOrder: true }) World.Take(drawable);
        else Leave(drawable);
    }

    internal static void Leave(Drawable drawable) => drawable.In?.Drop(drawable);

    /// <summary>Fills the list with all that the camera sees, ready to be drawn.</summary>
    public static void Paint(Camera camera, DrawList list)
    {
        list.Clear();
        list.LookThrough(camera);
        GlyphAtlas.Tidy();
        Canvas.PlaceAll();
        for (var i = 0; i < World.Count; i++)
        {
            var drawable = World[i];
            if (!list.Shows(drawable)) continue;
            list.Open(drawable.LayerIndex, drawable.Order, list.DistanceTo(drawable.Object));
            Draw(drawable, list);
        }
        list.Finish();
    }

    /// <summary>One drawable that fails costs only itself.</summary>
    internal static void Draw(Drawable drawable, DrawList list)
    {
        (list.Mask, list.Light) = (drawable.Mask, 0);
        try
        {
            drawable.DrawInto(list);
            if (drawable.Light <= 0) return;
            list.Light = drawable.Light;
            drawable.DrawInto(list);
        }
        catch (Exception e)
        {
            Log.Error($"Drawing {drawable}; it stays hidden", e);
            drawable.Enabled = false;
        }
    }

    internal static void Reset()
    {
        while (World.Count > 0) World.Drop(World[World.Count - 1]);
    }
}

namespace Stage;

/// <summary>Lets every drawable write into a camera's draw list.</summary>
public static class Painter
{
    static readonly DrawableSet World = new();

    /// <summary>How many things the cameras look at, each canvas and each group counting as one; for meters.</summary>
    public static int Count => World.Count;

    /// <summary>Gives a drawable to whoever has to draw it: the canvas that it is on, a group around it, or else the painter.</summary>
    internal static void Place(Drawable drawable)
    {
        if (drawable.Canvas is null) (drawable.DrawnBy?.Below ?? World).Take(drawable);
        else if (drawable is Canvas { OwnOrder: true }) World.Take(drawable);
        else Leave(drawable);
    }

    internal static void Leave(Drawable drawable) => drawable.In?.Drop(drawable);

    /// <summary>Fills the list with all that the camera sees, ready to be drawn. A picture of another shape than the window has an aspect of its own.</summary>
    public static void Paint(Camera camera, DrawList list, float aspect = 0)
    {
        list.Clear();
        list.LookThrough(camera, aspect);
        GlyphAtlas.Tidy();
        Canvas.PlaceAll();
        foreach (var drawable in World.InOrder())
        {
            if (drawable is null || !list.Shows(drawable)) continue;
            list.Open(drawable.LayerIndex, drawable.Order, list.DepthOf(drawable.Object));
            Draw(drawable, list);
        }
        list.Finish();
    }

    /// <summary>One drawable that fails costs only itself. What draws others passes its mask and light on to them.</summary>
    internal static void Draw(Drawable drawable, DrawList list)
    {
        var (mask, lit) = (list.Mask, list.Lit);
        if (drawable.Mask.Mode != MaskMode.None) list.Mask = drawable.Mask;
        if (drawable.Light > lit) list.Lit = drawable.Light;
        try
        {
            drawable.DrawInto(list);
            if (list.Lit <= 0 || drawable is SortingGroup or Canvas) return;
            list.Light = list.Lit;
            drawable.DrawInto(list);
        }
        catch (Exception e)
        {
            Log.Error($"Drawing {drawable}; it stays hidden", e);
            drawable.Enabled = false;
        }
        finally
        {
            (list.Mask, list.Lit, list.Light) = (mask, lit, 0);
        }
    }

    internal static void Reset()
    {
        World.Clear();
    }
}

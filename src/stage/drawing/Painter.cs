namespace Stage;

/// <summary>Lets every drawable write into a camera's draw list.</summary>
public static class Painter
{
    static Drawable?[] _all = new Drawable?[1024];
    static int _count;

    /// <summary>How many things the cameras look at, each canvas counting as one; for meters.</summary>
    public static int Count => _count;

    internal static void Join(Drawable drawable)
    {
        if (drawable.DrawSlot >= 0) return;
        if (_count == _all.Length) Array.Resize(ref _all, _count * 2);
        drawable.DrawSlot = _count;
        _all[_count++] = drawable;
    }

    internal static void Leave(Drawable drawable)
    {
        var slot = drawable.DrawSlot;
        if (slot < 0) return;
        var last = _all[--_count]!;
        _all[_count] = null;
        if (slot < _count) (_all[slot] = last).DrawSlot = slot;
        drawable.DrawSlot = -1;
    }

    /// <summary>Fills the list with all that the camera sees, ready to be drawn.</summary>
    public static void Paint(Camera camera, DrawList list)
    {
        list.Clear();
        list.LookThrough(camera);
        GlyphAtlas.Tidy();
        Canvas.PlaceAll();
        var (eye, forward) = (camera.Object.Position, camera.Forward);
        for (var i = 0; i < _count; i++)
        {
            var drawable = _all[i]!;
            var o = drawable.Object;
            if ((camera.Sees >> o.Layer & 1) == 0 || drawable is Canvas canvas && !canvas.IsSeenBy(camera)) continue;
            list.Open(drawable.LayerIndex, drawable.Order, System.Numerics.Vector3.Dot(o.World.Translation - eye, forward));
            Draw(drawable, list);
        }
        list.Finish();
    }

    /// <summary>One drawable that fails costs only itself.</summary>
    internal static void Draw(Drawable drawable, DrawList list)
    {
        list.Mask = drawable.Mask;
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
        finally { list.Light = 0; }
    }

    internal static void Reset()
    {
        for (var i = 0; i < _count; i++) _all[i]!.DrawSlot = -1;
        Array.Clear(_all, 0, _count);
        _count = 0;
    }
}

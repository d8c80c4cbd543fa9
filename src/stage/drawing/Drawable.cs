using System.Numerics;

namespace Stage;

/// <summary>How a drawable uses the stencil: a mask is written by some and confines others.</summary>
public enum MaskMode : byte
{
    None,
    /// <summary>Draws nothing but marks where it would have drawn.</summary>
    Write,
    /// <summary>Shows only where the mark is.</summary>
    Inside,
    /// <summary>Shows only where the mark is not.</summary>
    Outside,
}

/// <summary>
/// The mark and its use; marks are numbers from 0 (no mark) to 255, and a place has one of them. Those that write must be drawn
/// before those that look: by layer, order and depth, like everything.
/// </summary>
[Authored]
public readonly record struct Mask([property: Authored] MaskMode Mode, [property: Authored] byte Mark);

/// <summary>
/// A component that draws. In the world it is sorted by layer, order and distance from the camera, alone or with all of a
/// <see cref="SortingGroup"/>; below a <see cref="Canvas"/> it is drawn in tree order with the canvas.
/// </summary>
public abstract class Drawable : Component
{
    [Authored] public string SortingLayer { get => SortingLayers.Name(LayerIndex); set => LayerIndex = SortingLayers.Index(value); }
    public int Order;
    public Color Color = Color.White;
    public Mask Mask;

    /// <summary>Lights it up by adding its own colours once more, from 0 to 1.</summary>
    public float Light;

    /// <summary>Index of the sorting layer.</summary>
    [Runtime] public int LayerIndex = SortingLayers.Default;

    /// <summary>Layer and order in one: what ranks higher is drawn later.</summary>
    internal int Rank => RankOf(LayerIndex, Order);

    internal static int RankOf(int layer, int order) => layer << 16 | Math.Clamp(order, short.MinValue, short.MaxValue) + 32768;

    /// <summary>The length of a design pixel in the object's own space: 1 on a canvas, 0.01 in the world.</summary>
    protected float Pixel => Canvas is null ? 1 / Picture.PixelsPerUnit : 1;

    /// <summary>Where that lies which it leaves behind: the space of the canvas or the world, in design pixels.</summary>
    protected Matrix4x4 SpaceAround => Canvas is { } canvas ? canvas.Top.Object.World : Matrix4x4.CreateScale(Pixel) with { M43 = Object.World.M43 };

    /// <summary>Writes what is to be seen now into the list. Called when the window draws, never in a step.</summary>
    protected abstract void Draw(DrawList list);

    internal void DrawInto(DrawList list) => Draw(list);

    /// <summary>Whether the pointer meets it at a point of its own space. Most things let the pointer through.</summary>
    protected internal virtual bool Meets(Vector2 local) => false;

    /// <summary>The canvas that it is on, which then draws it.</summary>
    public Canvas? Canvas { get; private set; }

    /// <summary>The group that draws it among its parts.</summary>
    internal SortingGroup? DrawnBy { get; private set; }

    /// <summary>Who draws it, and the place there.</summary>
    internal DrawableSet? In;
    internal int Slot;

    /// <summary>Finds out who draws it, after something above it has changed.</summary>
    internal void FindPlace()
    {
        (Canvas, DrawnBy) = (null, null);
        for (var o = this is SortingGroup or Stage.Canvas ? Object.Parent : Object; o is not null && Canvas is null; o = o.Parent)
            foreach (var component in o.Components)
                if (component is Canvas canvas) Canvas = canvas;
                else if (DrawnBy is null && component is SortingGroup { Live: true } group) DrawnBy = group;
        if (Canvas is not null)
        {
            DrawnBy = null;
            if (Object.Rect is null) Object.AddRect();
        }
        Painter.Place(this);
    }

    /// <summary>For whoever draws others: it has come or gone, and all on the object and below it look for their place anew.</summary>
    protected static void FindPlaces(SceneObject o)
    {
        foreach (var component in o.Components)
            if (component is Drawable { Live: true } drawable) drawable.FindPlace();
        foreach (var child in o.Children) FindPlaces(child);
    }
}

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

/// <summary>The mark and its use; marks are numbers from 0 (no mark) to 255.</summary>
public readonly record struct Mask(MaskMode Mode, byte Mark);

/// <summary>
/// A component that draws. In the world it is sorted by layer, order and distance from the camera; below a
/// <see cref="Canvas"/> it is drawn in tree order with the canvas.
/// </summary>
public abstract class Drawable : Component
{
    [Authored] public string SortingLayer { get => SortingLayers.Name(LayerIndex); set => LayerIndex = SortingLayers.Index(value); }
    public int Order;
    public Color Color = Color.White;
    [Runtime] public Mask Mask;

    /// <summary>Lights it up by adding its own colours once more, from 0 to 1.</summary>
    [Runtime] public float Light;

    /// <summary>Index of the sorting layer.</summary>
    [Runtime] public int LayerIndex = SortingLayers.Default;

    /// <summary>Layer and order in one: what ranks higher is drawn later.</summary>
    internal int Rank => RankOf(LayerIndex, Order);

    internal static int RankOf(int layer, int order) => layer << 16 | Math.Clamp(order, short.MinValue, short.MaxValue) + 32768;

    /// <summary>The length of a design pixel in the object's own space: 1 on a canvas, 0.01 in the world.</summary>
    protected float Pixel => Canvas is null ? 1 / Picture.PixelsPerUnit : 1;

    /// <summary>Writes what is to be seen now into the list. Called when the window draws, never in a step.</summary>
    protected abstract void Draw(DrawList list);

    internal void DrawInto(DrawList list) => Draw(list);

    /// <summary>Whether the pointer meets it at a point of its own space. Most things let the pointer through.</summary>
    protected internal virtual bool Meets(Vector2 local) => false;

    /// <summary>The canvas that it is on, which then draws it.</summary>
    public Canvas? Canvas { get; private set; }

    internal int DrawSlot = -1;

    /// <summary>Finds out who draws it: the canvas that it is on, or else the <see cref="Painter"/>.</summary>
    internal void FindPlace()
    {
        Canvas = Canvas.Above(this is Canvas ? Object.Parent : Object);
        if (Canvas is not null && Object.Rect is null) Object.AddRect();
        if (Canvas is null || this is Canvas { OwnOrder: true }) Painter.Join(this);
        else Painter.Leave(this);
    }
}

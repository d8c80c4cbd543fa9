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

    /// <summary>Index of the sorting layer.</summary>
    [Runtime] public int LayerIndex = SortingLayers.Default;

    /// <summary>The length of a design pixel in the object's own space: 1 on a canvas, 0.01 in the world.</summary>
    protected float Pixel => Canvas is null ? 1 / Picture.PixelsPerUnit : 1;

    /// <summary>Writes what is to be seen now into the list. Called when the window draws, never in a step.</summary>
    protected abstract void Draw(DrawList list);

    internal void DrawInto(DrawList list) => Draw(list);

    /// <summary>The canvas above, which then draws it.</summary>
    internal Canvas? Canvas;
    internal int DrawSlot = -1;

    internal void FindCanvas() => Canvas = Object.Parent?.GetInParents<Canvas>();
}

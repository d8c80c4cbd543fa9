using System.Numerics;

namespace Stage;

/// <summary>
/// A surface for the interface. It fills the view of its camera, whatever the window's shape, and measures in design pixels;
/// everything below it is drawn in tree order, at the canvas's own place among the sorting layers.
/// </summary>
public sealed class Canvas : Drawable
{
    /// <summary>The camera that it hangs in front of; none: the main camera.</summary>
    public Camera? Camera;

    /// <summary>How far in front of the camera.</summary>
    public float PlaneDistance = 5;

    protected override void Draw(DrawList list) => Draw(Object, list);

    void Draw(SceneObject o, DrawList list)
    {
        foreach (var component in o.Components)
            if (component is Drawable { Live: true } drawable && !ReferenceEquals(drawable, this)) Painter.Draw(drawable, list);
        foreach (var child in o.Children)
            if (child.Active) Draw(child, list);
    }
}

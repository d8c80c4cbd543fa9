using System.Numerics;

namespace Stage;

/// <summary>A line through points of the object's space. Points and width are design pixels, on a canvas as in the world.</summary>
public sealed class Line : Drawable
{
    public List<Vector2> Points = [];
    public float Width = 8;

    /// <summary>Leads back to the first point.</summary>
    public bool Closed;

    /// <summary>Stretched over the whole length; its upper edge lies on the left.</summary>
    public Picture? Picture;

    readonly Strip _strip = new();

    protected override void Draw(DrawList list)
    {
        if (Points.Count < 2 || Color.A <= 0) return;
        _strip.Clear();
        _strip.Closed = Closed;
        var color = list.Pack(Color);
        foreach (var point in Points) _strip.Add(point, Width, color);
        if (Closed) _strip.Add(Points[0], Width, color);
        _strip.Draw(list, Matrix4x4.CreateScale(Pixel) * Object.World, Picture ?? Picture.White);
    }
}

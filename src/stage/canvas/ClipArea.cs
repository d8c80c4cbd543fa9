using System.Numerics;

namespace Stage;

/// <summary>Shows only what lies inside of this rectangle, and lets the pointer meet nothing else.</summary>
public sealed class ClipArea : Component
{
    readonly ClipRect _rect = new();

    /// <summary>The own rectangle, or what of it lies within another one.</summary>
    internal ClipRect Within(ClipRect? outer)
    {
        var rect = Object.AddRect();
        var (min, max) = (Object.ToWorld(new(rect.Min, 0)), Object.ToWorld(new(rect.Max, 0)));
        if (outer != null)
        {
            // Both are upright in the space of the canvas, however its camera may be turned.
            var canvas = Canvas.Above(Object)!.Top.Object;
            var (a, b) = (canvas.ToLocal(min), canvas.ToLocal(max));
            var (c, d) = (canvas.ToLocal(outer.Min), canvas.ToLocal(outer.Max));
            var low = Vector3.Max(Vector3.Min(a, b), Vector3.Min(c, d));
            min = canvas.ToWorld(low);
            max = canvas.ToWorld(Vector3.Max(low, Vector3.Min(Vector3.Max(a, b), Vector3.Max(c, d))));
        }
        (_rect.Min, _rect.Max) = (min, max);
        return _rect;
    }
}

using System.Numerics;

namespace Stage;

/// <summary>Shows a picture in the world: 100 of its pixels for one unit.</summary>
public sealed class Sprite : Drawable
{
    public Picture? Picture;
    public bool FlipX, FlipY;

    /// <summary>Shows only what lies between these corners, in fractions of the picture from its lower left. The rest stays where it is.</summary>
    [Runtime] public Vector2 ShownFrom = Vector2.Zero, ShownTo = Vector2.One;

    protected override void Draw(DrawList list)
    {
        if (Picture == null || Color.A <= 0) return;
        var world = FlipX || FlipY ? Matrix4x4.CreateScale(FlipX ? -1 : 1, FlipY ? -1 : 1, 1) * Object.World : Object.World;
        if (ShownFrom == Vector2.Zero && ShownTo == Vector2.One) list.Add(world, Picture, Color);
        else list.AddPart(world, Picture, ShownFrom, ShownTo, Color);
    }
}

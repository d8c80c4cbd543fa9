using System.Numerics;

namespace Stage;

/// <summary>Shows a picture in the world: 100 of its pixels for one unit.</summary>
public sealed class Sprite : Drawable
{
    public Picture? Picture;
    public bool FlipX, FlipY;

    /// <summary>Shows only what lies between these corners, in fractions of the picture from its lower left. The rest stays where it is.</summary>
    public Vector2 ShownFrom = Vector2.Zero, ShownTo = Vector2.One;

    protected override void Draw(DrawList list)
    {
        if (Picture == null || Color.A <= 0) return;
        if (FlipX || FlipY) Draw(list, Picture, Matrix4x4.CreateScale(FlipX ? -1 : 1, FlipY ? -1 : 1, 1) * Object.World);
        else Draw(list, Picture, Object.World);
    }

    void Draw(DrawList list, Picture picture, in Matrix4x4 world)
    {
        if (!list.Shows(world, picture)) return;
        if (ShownFrom == Vector2.Zero && ShownTo == Vector2.One) list.Add(world, picture, Color);
        else list.AddPart(world, picture, ShownFrom, ShownTo, Color);
    }
}

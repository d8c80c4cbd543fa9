using System.Numerics;

namespace Stage;

/// <summary>Shows a picture in the world: 100 of its pixels for one unit.</summary>
public sealed class Sprite : Drawable
{
    public Picture? Picture;
    public bool FlipX, FlipY;

    protected override void Draw(DrawList list)
    {
        if (Picture == null || Color.A <= 0) return;
        if (!FlipX && !FlipY)
        {
            list.Add(Object.World, Picture, Color);
            return;
        }
        var mirror = Matrix4x4.CreateScale(FlipX ? -1 : 1, FlipY ? -1 : 1, 1);
        list.Add(mirror * Object.World, Picture, Color);
    }
}

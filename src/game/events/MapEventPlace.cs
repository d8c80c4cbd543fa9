namespace Brisklume;

/// <summary>A place that a map keeps free for the thing of a live event.</summary>
public sealed class MapEventPlace : Component
{
    /// <summary>Who stands before it hides it, and it hides who stands behind.</summary>
    public int order;

    /// <summary>How much room the thing takes, in the world.</summary>
    public Vector3 size;

    /// <summary>All of the thing, whether it has come already or not.</summary>
    public MapFrame FrameIn(MapCamera eye)
    {
        var foot = eye.WorldToCameraPoint(Object.Position).AsVector2();
        var side = (size.X + size.Z) / 2;
        return new(foot - new Vector2(side, side / 2), foot + new Vector2(side, size.Y));
    }
}

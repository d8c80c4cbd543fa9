using System.Numerics;

namespace Stage;

/// <summary>A line of sight: all that lies under one point of the screen, as a camera sees it.</summary>
public readonly struct Sight(Camera camera, Vector2 screen)
{
    readonly Vector3 _right = Vector3.Transform(Vector3.UnitX, camera.Object.Rotation), _up = Vector3.Transform(Vector3.UnitY, camera.Object.Rotation);

    /// <summary>Where it enters the picture, and its direction.</summary>
    public Vector3 From { get; } = camera.ToWorld(screen, camera.Near);
    public Vector3 Forward { get; } = camera.Forward;

    /// <summary>The point that it crosses in an object's own plane; none when the plane is seen from its edge.</summary>
    public bool Crosses(SceneObject o, out Vector2 local)
    {
        ref readonly var world = ref o.World;
        var (x, y, way) = (Flat(new(world.M11, world.M12, world.M13)), Flat(new(world.M21, world.M22, world.M23)), Flat(From - world.Translation));
        var area = x.X * y.Y - x.Y * y.X;
        local = new Vector2(way.X * y.Y - way.Y * y.X, x.X * way.Y - x.Y * way.X) / area;
        return MathF.Abs(area) > 1e-12f;
    }

    Vector2 Flat(Vector3 v) => new(Vector3.Dot(v, _right), Vector3.Dot(v, _up));
}

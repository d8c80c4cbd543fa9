using System.Numerics;

namespace Stage;

/// <summary>
/// Looks along its own z axis and shows the world without perspective. x goes right and y up, smaller z is nearer; screen
/// points are pixels from the lower left.
/// </summary>
public sealed class Camera : Component
{
    static readonly List<Camera> All = [];

    /// <summary>Half of the height that it shows, in units of the world.</summary>
    public float Size = 5.4f;

    public float Near = 0.1f, Far = 500;

    /// <summary>Cameras with a smaller number draw first.</summary>
    [Authored]
    public int Depth
    {
        get;
        set
        {
            field = value;
            if (All.Remove(this)) OnEnable();
        }
    }

    /// <summary>A bit for each <see cref="SceneObject.Layer"/> that it shows.</summary>
    public int Sees = -1;

    /// <summary>Fills the picture before drawing; clear keeps what earlier cameras drew.</summary>
    public Color Background = Color.Clear;

    /// <summary>The live camera that draws first.</summary>
    public static Camera? Main => All.Count > 0 ? All[0] : null;

    /// <summary>All live cameras in drawing order.</summary>
    public static IReadOnlyList<Camera> InOrder => All;

    public float Aspect => (float)Screen.Width / Math.Max(Screen.Height, 1);

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Object.Rotation);

    protected override void OnEnable()
    {
        var at = All.FindIndex(c => c.Depth > Depth);
        All.Insert(at < 0 ? All.Count : at, this);
    }

    protected override void OnDisable() => All.Remove(this);

    /// <summary>From the world to the picture: x and y from -1 to 1, z from 0 to 1.</summary>
    public Matrix4x4 ViewProjection
    {
        get
        {
            var view = Matrix4x4.CreateTranslation(-Object.Position) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Object.Rotation));
            var depth = 1 / (Far - Near);
            return view * new Matrix4x4(1 / (Size * Aspect), 0, 0, 0, 0, 1 / Size, 0, 0, 0, 0, depth, 0, 0, 0, -Near * depth, 1);
        }
    }

    /// <summary>
    /// Whether some camera may see an object that reaches this far in its own space. Without any camera nobody can tell, and all count as seen.
    /// </summary>
    internal static bool AnySees(SceneObject o, float reach)
    {
        if (All.Count == 0) return true;
        ref readonly var world = ref o.World;
        reach *= MathF.Max(new Vector2(world.M11, world.M12).Length(), new Vector2(world.M21, world.M22).Length());
        foreach (var camera in All)
        {
            if ((camera.Sees >> o.Layer & 1) == 0) continue;
            var at = Vector3.Transform(world.Translation - camera.Object.Position, Quaternion.Conjugate(camera.Object.Rotation));
            if (MathF.Abs(at.X) <= camera.Size * camera.Aspect + reach && MathF.Abs(at.Y) <= camera.Size + reach) return true;
        }
        return false;
    }

    /// <summary>How far in front of the camera a point lies.</summary>
    public float Distance(Vector3 world) => Vector3.Dot(world - Object.Position, Forward);

    public Vector2 ToScreen(Vector3 world)
    {
        var clip = Vector3.Transform(world, ViewProjection);
        return new((clip.X + 1) / 2 * Screen.Width, (clip.Y + 1) / 2 * Screen.Height);
    }

    /// <summary>The point of the world that lies under a screen point, this far in front of the camera.</summary>
    public Vector3 ToWorld(Vector2 screen, float distance = 0)
    {
        var x = (screen.X / Screen.Width * 2 - 1) * Size * Aspect;
        var y = (screen.Y / Screen.Height * 2 - 1) * Size;
        return Object.Position + Vector3.Transform(new Vector3(x, y, distance), Object.Rotation);
    }

    /// <summary>The point of an object's own plane that lies under a screen point; its origin when the plane is seen from its edge.</summary>
    public Vector2 ToLocal(SceneObject o, Vector2 screen) => new Sight(this, screen).Crosses(o, out var local) ? local : default;
}

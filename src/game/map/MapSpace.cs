namespace Brisklume;

/// <summary>
/// How maps are laid out, and who hides whom there. Places are given in units of the floor: x leads to the lower right, y to the
/// lower left, z up.
/// </summary>
public static class MapSpace
{
    /// <summary>Drawing orders: the ground, then one room after the other, then all that is under the open sky.</summary>
    public const int Ground = -10000, Outside = 10;

    /// <summary>Of what lies on the ground under the open sky.</summary>
    public const int OnGround = -1;

    /// <summary>Of what flies above all of it.</summary>
    public const int Air = 29000;

    const int Block = 2000, Floor = 100;

    /// <summary>Of what belongs to the floor and walls of a room, and of what hangs above all.</summary>
    public static int Layer(int block, int layer) => block * Block + (layer < 5 ? layer : Block - 1);

    public static bool IsFloor(int order) => order % Block == 0;

    /// <summary>Of what stands on its floor: even numbers for things, odd ones for walkers.</summary>
    public static int Standing(int block, int number) => block * Block + Floor + number;

    /// <summary>Lengths in the world of one unit on the floor and of one upwards. They fit how the drawings are slanted.</summary>
    const float Across = 1.01823f, Up = 1.01614f;

    /// <summary>The ground lies in the world's x and z, and y leads up.</summary>
    public static Vector3 ToWorld(Vector3 at) => new(at.X * Across, at.Z * Up, -at.Y * Across);

    public static Vector2 ToFloor(Vector3 world) => new(world.X / Across, -world.Z / Across);

    /// <summary>How the camera looks at the map, and how every drawing is turned to face it.</summary>
    public static readonly Vector3 Turn = new(30, -45, 0);

    static readonly Vector3 Sight = Vector3.Transform(Vector3.UnitZ, Rotations.FromAngles(Turn));

    /// <summary>The place on the lawn that the player sees at a point of the world.</summary>
    public static Vector3 ToGround(Vector3 world) => world - Sight * (world.Y / Sight.Y);
}

namespace Brisklume;

/// <summary>Tells in which order whoever moves about a map is drawn: after what he hides, before what hides him.</summary>
public sealed class MapOrder : Component
{
    public static MapOrder? Current { get; private set; }

    /// <summary>The first corner of the floor, in its units, and the orders of all half units row by row.</summary>
    public Vector2 from;
    public int columns = 1;
    public int[] orders = [];

    protected override void OnEnable() => Current = this;

    protected override void OnDisable()
    {
        if (ReferenceEquals(Current, this)) Current = null;
    }

    /// <summary>Beside the ground that of its edge.</summary>
    public int At(Vector3 world)
    {
        if (orders.Length == 0) return 0;
        var place = (MapSpace.ToFloor(world) - from) * 2;
        return orders[Math.Clamp((int)place.Y, 0, orders.Length / columns - 1) * columns + Math.Clamp((int)place.X, 0, columns - 1)];
    }
}

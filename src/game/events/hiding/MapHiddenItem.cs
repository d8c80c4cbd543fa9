namespace Brisklume;

/// <summary>Something small that hides on the map. What stands before it hides it.</summary>
public sealed class MapHiddenItem : MapSortingOrderItem
{
    public Skeleton spine;

    /// <summary>Of its picture, in the world.</summary>
    public Vector3 Middle => Object.ToWorld(Get<BoxCollider>()!.Offset);

    protected override Vector3 CheckPositon => Object.Position;

    public override void SetOrder(int order) => spine.Order = order;
}

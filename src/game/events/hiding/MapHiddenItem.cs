namespace Brisklume;

/// <summary>Something small that hides on the map. What stands before it hides it.</summary>
public sealed class MapHiddenItem : MapSortingOrderItem
{
    public Skeleton spine;

    protected override Vector3 CheckPositon => Object.Position;

    public override void SetOrder(int order) => spine.Order = order;
}

namespace Brisklume;

/// <summary>Something alive on the map, drawn after what it hides and before what hides it.</summary>
public abstract class MapSortingOrderItem : Component
{
    public int orderOffset;

    /// <summary>The place that decides.</summary>
    protected abstract Vector3 CheckPositon { get; }

    public int CurrOrder => OrderAt(CheckPositon) + orderOffset;

    protected static int OrderAt(Vector3 world) => MapOrder.Current?.At(world) ?? 0;

    public abstract void SetOrder(int order);

    public void UpdateOrder() => SetOrder(CurrOrder);
}

namespace Brisklume;

/// <summary>A small animal with its shadow.</summary>
public abstract class MapAnimal : MapSortingOrderItem
{
    public Skeleton spine;
    public Sprite shadow;

    protected float _shade;

    /// <summary>In its hiding place.</summary>
    public virtual bool IsHide => false;

    protected override Vector3 CheckPositon => Object.Position;

    public override void SetOrder(int order) => (spine.Order, shadow.Order) = (order, order);

    protected override void OnCreate() => _shade = shadow.Color.A;

    /// <summary>From 0, not at all, to 1.</summary>
    public void Show(float seen)
    {
        spine.Color = spine.Color.WithAlpha(seen);
        shadow.Color = shadow.Color.WithAlpha(_shade * seen);
        Object.SetActive(seen > 0 && !IsHide);
    }
}

namespace Brisklume;

/// <summary>Draws its object, and what lies below without an order of its own, so much above its group.</summary>
public sealed class UISortingOrder : Component
{
    [Authored] int _order;
    UISortingOrderGroup? _group;

    public int Order
    {
        get => _order;
        set
        {
            if (_order == value) return;
            _order = value;
            UpdateOrder();
        }
    }

    protected override void OnStart() => UpdateUISortingOrderGroup();
    protected override void OnParentChanged() => UpdateUISortingOrderGroup();

    public void UpdateUISortingOrderGroup()
    {
        _group = Object.GetInParents<UISortingOrderGroup>();
        UpdateOrder();
    }

    public void UpdateOrder() => SetOrder(Object, _order + (_group.Alive()?.Order ?? 0));

    public static void SetOrder(SceneObject o, int order)
    {
        if (o.Get<Canvas>() is { } canvas && !canvas.OwnOrder)
        {
            canvas.OwnOrder = true;
            canvas.LayerIndex = canvas.Top.LayerIndex;
        }
        foreach (var component in o.Components)
            if (component is Drawable drawable) drawable.Order = order;
        foreach (var child in o.Children)
            if (child.Get<UISortingOrder>() == null) SetOrder(child, order);
    }
}

/// <summary>Turns its place in the scene's tree into one number, so that everything below is drawn in the tree's order.</summary>
public sealed class UISortingOrderGroup : Component
{
    const int sortingMaxOrder = 32767;

    /// <summary>The most siblings that are told apart on each level of the tree.</summary>
    static int length = 10;

    readonly List<UISortingOrder> _childrenUISortingOrders = [];
    int _order, _lastSiblingIndex = -1;
    SceneObject? _lastParent;

    static UISortingOrderGroup() => Runner.Resetting += static () => length = 10;

    public int Order => _order;

    protected override void OnStart() => CheckAndUpdateUISortingOrders();

    protected override void OnUpdate()
    {
        if (_lastSiblingIndex == Object.SiblingIndex && ReferenceEquals(_lastParent, Object.Parent)) return;
        (_lastSiblingIndex, _lastParent) = (Object.SiblingIndex, Object.Parent);
        UpdateOrder();
    }

    public void CheckAndUpdateUISortingOrders()
    {
        _childrenUISortingOrders.Clear();
        Object.CollectInChildren(_childrenUISortingOrders, inactive: true);
        if (_childrenUISortingOrders.Count > length) UpdateLength(_childrenUISortingOrders.Count + 5);
    }

    public static void UpdateLength(int value)
    {
        length = value;
        foreach (var group in Scenes.FindComponents<UISortingOrderGroup>()) group.UpdateOrder();
    }

    public void UpdateOrder()
    {
        var weight = sortingMaxOrder;
        var order = Number(Object, ref weight);
        if (order == _order) return;
        _order = order;
        UpdateUISortingOrders();

        static int Number(SceneObject o, ref int weight)
        {
            var above = o.Parent is { } parent ? Number(parent, ref weight) : 0;
            weight /= length;
            return above + Math.Min(o.SiblingIndex + 1, length) * weight;
        }
    }

    public void UpdateUISortingOrders()
    {
        foreach (var order in _childrenUISortingOrders) order.Alive()?.UpdateOrder();
    }
}

/// <summary>Lets the pointer find a canvas at the place where it is drawn.</summary>
public sealed class WqGraphicRaycaster : Component
{
    Canvas? _canvas;

    protected override void OnUpdate()
    {
        _canvas ??= Object.Get<Canvas>();
        if (_canvas != null) _canvas.TouchOrder = sortOrderPriority;
    }

    /// <summary>None for canvases that stand free in the world: they are found by their distance.</summary>
    public int? sortOrderPriority => _canvas is { InWorld: false } ? _canvas.Order : null;
}

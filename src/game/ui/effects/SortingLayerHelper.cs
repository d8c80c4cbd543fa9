namespace Brisklume;

/// <summary>
/// Puts everything below its object into one layer of drawing, as it starts and whenever it is asked to. An object below that has a helper
/// of its own keeps what that says.
/// </summary>
public sealed class SortingLayerHelper : Component
{
    const int OwnOrder = -1;

    public string SortingLayerName = "Default";

    /// <summary>-1 leaves each its own order.</summary>
    public int SortingOrder = OwnOrder;

    protected override void OnStart() => Refresh();

    public void Refresh() => ChangeSortingLayer(Object);

    public void ChangeSortingLayer(SceneObject o)
    {
        foreach (var component in o.Components)
        {
            if (component is not Drawable drawable) continue;
            drawable.SortingLayer = SortingLayerName;
            if (SortingOrder != OwnOrder) drawable.Order = SortingOrder;
        }
        foreach (var child in o.Children)
            if (child.Get<SortingLayerHelper>() == null) ChangeSortingLayer(child);
    }
}

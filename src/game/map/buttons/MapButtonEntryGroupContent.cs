namespace Brisklume;

/// <summary>The strip through which the buttons of a row are seen, as wide as one of them or as all.</summary>
public sealed class MapButtonEntryGroupContent : Component
{
    const float CHANGE_TIME = 0.6f;

    Curve _curve;
    float _itemWidth, _from, _to, _time = CHANGE_TIME;
    bool _expanded;

    internal void Init(float itemWidth, Curve curve)
    {
        (_itemWidth, _to, _curve) = (itemWidth, itemWidth, curve);
        Object.Rect!.Width = itemWidth;
    }

    public void Expand(int count)
    {
        if (!_expanded) Change(true, count);
    }

    public void Collapse()
    {
        if (_expanded) Change(false, 1);
    }

    /// <summary>An unfolded strip follows the number of its buttons.</summary>
    public void RefreshAfterActiveEntriesChanged(int count)
    {
        if (_expanded) Change(true, count);
    }

    void Change(bool expanded, int count) => (_expanded, _from, _to, _time) = (expanded, Object.Rect!.Width, _itemWidth * count, 0);

    protected override void OnUpdate()
    {
        if (_time >= CHANGE_TIME) return;
        _time = MathF.Min(_time + Clock.Delta, CHANGE_TIME);
        Object.Rect!.Width = float.Lerp(_from, _to, _curve.Evaluate(_time / CHANGE_TIME));
    }
}

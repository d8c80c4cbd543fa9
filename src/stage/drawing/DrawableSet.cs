namespace Stage;

/// <summary>The drawables that the painter or a <see cref="SortingGroup"/> has to show. Each is in one set at most.</summary>
sealed class DrawableSet
{
    Drawable[] _all = new Drawable[16];

    public int Count { get; private set; }
    public Drawable this[int index] => _all[index];

    public void Take(Drawable drawable)
    {
        if (ReferenceEquals(drawable.In, this)) return;
        drawable.In?.Drop(drawable);
        if (Count == _all.Length) Array.Resize(ref _all, Count * 2);
        (drawable.In, drawable.Slot) = (this, Count);
        _all[Count++] = drawable;
    }

    public void Drop(Drawable drawable)
    {
        var last = _all[--Count];
        (_all[drawable.Slot], last.Slot) = (last, drawable.Slot);
        _all[Count] = null!;
        drawable.In = null;
    }
}

namespace Stage;

/// <summary>The drawables that the painter or a <see cref="SortingGroup"/> has to show. Each is in one set at most.</summary>
sealed class DrawableSet
{
    static readonly Comparison<Drawable?> ByAge = static (a, b) => a!.Id.CompareTo(b!.Id);

    Drawable?[] _all = new Drawable?[16];
    int _end, _newest;
    bool _mixed;

    public int Count { get; private set; }

    public void Take(Drawable drawable)
    {
        if (ReferenceEquals(drawable.In, this)) return;
        drawable.In?.Drop(drawable);
        if (_end == _all.Length) CloseGaps(new Drawable[Math.Max(16, Count * 2)]);
        (drawable.In, drawable.Slot) = (this, _end);
        _all[_end++] = drawable;
        Count++;
        _mixed |= drawable.Id < _newest;
        _newest = Math.Max(_newest, drawable.Id);
    }

    public void Drop(Drawable drawable)
    {
        _all[drawable.Slot] = null;
        drawable.In = null;
        Count--;
    }

    /// <summary>
    /// All in the order of their creation, so that what lies at one depth never changes places. Those that go meanwhile leave a gap.
    /// </summary>
    public ReadOnlySpan<Drawable?> InOrder()
    {
        if (Count < _end) CloseGaps(_all);
        if (_mixed) Sort();
        return _all.AsSpan(0, _end);
    }

    void CloseGaps(Drawable?[] to)
    {
        var kept = 0;
        for (var i = 0; i < _end; i++)
        {
            if (_all[i] is not { } drawable) continue;
            drawable.Slot = kept;
            to[kept++] = drawable;
        }
        Array.Clear(to, kept, to.Length - kept);
        (_all, _end) = (to, kept);
    }

    void Sort()
    {
        _all.AsSpan(0, _end).Sort(ByAge);
        (_mixed, _newest) = (false, 0);
        for (var i = 0; i < _end; i++) (_all[i]!.Slot, _newest) = (i, _all[i]!.Id);
    }

    public void Clear()
    {
        foreach (var drawable in InOrder()) Drop(drawable!);
    }
}

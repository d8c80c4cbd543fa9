namespace Brisklume;

/// <summary>The views of one kind in a layer of the board, by what they show. A new one takes the place of the old.</summary>
sealed class ViewTable<TModel, TView>(Grid grid, GridHolderType layer) where TModel : notnull where TView : Component
{
    readonly Dictionary<TModel, TView> _views = [];

    public IEnumerable<TView> All => _views.Values;

    public bool Add(TModel? model, TView view)
    {
        if (model == null) return false;
        Remove(model, destroy: true);
        _views[model] = view;
        view.Object.SetParent(grid.GetHolder(layer), keepWorld: false);
        return true;
    }

    public TView? Get(TModel? model) => model != null ? _views.GetValueOrDefault(model).Alive() : null;

    public bool Remove(TModel? model, bool destroy)
    {
        if (model == null || !_views.Remove(model, out var view)) return false;
        if (destroy) GiveBack(view);
        return true;
    }

    /// <summary>The level ends.</summary>
    public void Clear()
    {
        foreach (var view in _views.Values) GiveBack(view);
        _views.Clear();
    }

    /// <summary>What a view was made around returns to its pool.</summary>
    static void GiveBack(TView view)
    {
        if (view != null) AssetUtility.PoolDestroy(view.Object, 0, true);
    }
}

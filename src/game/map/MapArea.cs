namespace Brisklume;

/// <summary>Shows one area of the map: closed and dusty until it opens, then with all its things.</summary>
public sealed class MapArea(AreaItem item, MapManager map)
{
    SceneObject? _lockView, _unlockView;

    public AreaItem Item => item;
    public bool IsActive => item.IsActive(map.User);
    public bool IsUnlock => _unlockView.Alive() != null;

    public void LoadResource(bool loadData)
    {
        if (IsUnlock) return;
        if (IsActive || AreaConfig.Current.IsEntrance(item))
            _unlockView = GameManager.Instance?.GetCashObject(item.UnlockResourcePath) ?? AssetUtility.InstantiatePrefab(item.UnlockResourcePath);
        if (_unlockView != null)
        {
            Put(_unlockView, item.id + "Prefab");
            RemoveLockView();
            if (loadData) LoadData();
        }
        else if (_lockView == null)
        {
            _lockView = AssetUtility.InstantiatePrefab(item.LockResourcePath);
            if (_lockView != null) Put(_lockView, item.id + "Lock");
        }
    }

    void Put(SceneObject view, string name)
    {
        view.Name = name;
        view.SetParent(map.Object, keepWorld: false);
    }

    public void LoadData()
    {
        if (_unlockView != null) map.LoadDataOfGameObject(_unlockView);
    }

    void RemoveLockView()
    {
        _lockView?.Destroy();
        _lockView = null;
    }

    /// <summary>Leaving the map, an open area parks its view, which the map takes up again when it comes back.</summary>
    public void CashGameObject()
    {
        if (IsUnlock) GameManager.Instance?.AddCashObject(item.UnlockResourcePath, _unlockView);
        else RemoveLockView();
    }
}

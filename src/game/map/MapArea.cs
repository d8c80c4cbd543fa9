namespace Brisklume;

/// <summary>Shows one area of the map: closed and dusty until it opens, then with all its things.</summary>
public sealed class MapArea(AreaItem item, MapManager map)
{
    SceneObject? _lockView, _unlockView;

    public AreaItem Item => item;
    public bool IsActive => item.IsActive(map.User);

    /// <summary>What is seen of it until it opens.</summary>
    public SceneObject? LockView => _lockView.Alive();
    public SceneObject? View => IsUnlock ? _unlockView : LockView;
    public bool IsUnlock => _unlockView.Alive() is { ActiveSelf: true };

    /// <summary>A neighbour may be further than the player. What is open in his house closes again behind the visitor.</summary>
    public void LoadResource(bool loadData)
    {
        if (!IsActive && !AreaConfig.Current.IsEntrance(item)) Close();
        else if (!IsUnlock) Open(loadData);
    }

    void Open(bool loadData)
    {
        if (_unlockView == null)
        {
            _unlockView = GameManager.Instance?.GetCashObject(item.UnlockResourcePath) ?? AssetUtility.InstantiatePrefab(item.UnlockResourcePath);
            if (_unlockView == null)
            {
                Close();
                return;
            }
            Put(_unlockView, item.id + "Prefab");
            if (loadData) LoadData();
        }
        _unlockView.SetActive(true);
        RemoveLockView();
    }

    void Close()
    {
        if (_unlockView != null) _unlockView.SetActive(false);
        if (_lockView != null) return;
        _lockView = AssetUtility.InstantiatePrefab(item.LockResourcePath);
        if (_lockView != null) Put(_lockView, item.id + "Lock");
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

    /// <summary>One of the things of an area that hasn't opened yet.</summary>
    public SceneObject? FindClosed(string thing) => _lockView.Alive()?.Find(thing);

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

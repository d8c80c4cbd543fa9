namespace Brisklume;

/// <summary>Loads the current map and owns its areas. So far the map is a quiet garden, where nothing takes time to load.</summary>
[Unbuilt("the areas, objects and characters of the maps")]
public sealed class MapManager : Component
{
    public static MapManager? instance { get; private set; }

    /// <summary>From 0 to 1; 1.01 when everything has loaded.</summary>
    public float progress { get; private set; }

    public IReadOnlyDictionary<string, MapArea> mapArea { get; } = new Dictionary<string, MapArea>();

    public static bool AreaResourceIsDownloaded => true;

    protected override void OnCreate() => instance = this;

    protected override void OnUpdate()
    {
        if (progress > 1) return;
        progress = 1.01f;
        // Behind the loading screen, the last part of the bar is the map's own.
        if (LoadingTips.Instance.Alive() is { isLoading: true } screen) screen.SetProgress(1);
        VuzEnvController.current.Alive()?.OnMapLoadFinished();
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(instance, this)) instance = null;
    }
}

[Unbuilt("an area's look and its objects")]
public sealed class MapArea
{
    /// <summary>Leaving the map, an open area parks its view in the game manager's object cache.</summary>
    public void CashGameObject() { }
}

namespace Brisklume;

/// <summary>Loads the current map and owns its areas. So far the map is a quiet room.</summary>
[Unbuilt("the areas, objects and characters of the maps")]
public sealed class MapManager : Component
{
    /// <summary>Steps over which the loading is spread.</summary>
    const int LoadSteps = 20;

    public static MapManager? instance { get; private set; }

    /// <summary>From 0 to 1; 1.01 when everything has loaded.</summary>
    public float progress { get; private set; }

    public IReadOnlyDictionary<string, MapArea> mapArea { get; } = new Dictionary<string, MapArea>();

    public static bool AreaResourceIsDownloaded => true;

    protected override void OnCreate() => instance = this;

    protected override void OnUpdate()
    {
        if (progress > 1) return;
        progress = progress + 1f / LoadSteps >= 1 ? 1.01f : progress + 1f / LoadSteps;
        // Behind the loading screen, the last part of the bar is the map's own.
        if (LoadingTips.Instance.Alive() is { isLoading: true } screen) screen.SetProgress(MathF.Min(1, 0.6f + 0.4f * progress));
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

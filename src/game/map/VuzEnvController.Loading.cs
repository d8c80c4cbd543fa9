using System.Collections;
using WqKit;

namespace Brisklume;

// Bringing in a map, and going from one to another.
public sealed partial class VuzEnvController
{
    public const string MapChangeStartEvent = "MapChangeStartEvent", MapChangeFinishedEvent = "MapChangeFinishedEvent",
        BeforeEnterMapAnimEvent = "BeforeEnterMapAnimEvent", AfterEnterMapAnimEvent = "AfterEnterMapAnimEvent";

    MapManager? _mapManager;
    float _loadMapProcess;

    static UserModel? Player => GameManager.Instance?.User;

    /// <summary>Whether the way to a map is open. One that is closed tells so by itself.</summary>
    public static bool CanEnterMap(string map, Action? lockTip = null)
    {
        if (IsMapAreaUnlock(map)) return true;
        lockTip?.Invoke();
        return false;
    }

    public static bool IsMapAreaUnlock(string map) =>
        AreaConfig.Current.mapEntrance.GetValueOrDefault(map)?.IsActive(Player) == true && (BeachActivityController.IsOpen || map != nameof(MapType.BeachParty));

    public void ChangeMap(string map, Action? then = null) => GotoMap(then, Enum.TryParse<MapType>(map, out var type) ? type : MapType.House);

    /// <summary>Behind a loading screen, which whoever asks has closed before.</summary>
    public void GotoMap(Action? then, MapType map)
    {
        EventManager.ExecuteEvent(MapChangeStartEvent);
        _loadMapProcess = 0;
        StartRoutine(OnProcess(then));
        UnLoadMap(map);
        Player!.CurrentMap = map;
        StartRoutine(LoadMap(first: false, null));
    }

    void UnLoadMap(MapType next)
    {
        if (_mapManager.Alive() is { } map)
        {
            CutsceneManager.Current?.StopAllCutScene();
            if (next == MapType.BeachParty)
                foreach (var area in map.mapArea.Values) area.CashGameObject();
            map.Object.Destroy();
        }
        _mapManager = null;
        SoundManager.StopBGMusic();
    }

    IEnumerator LoadMap(bool first, Action? finished)
    {
        yield return null;
        var user = Player!;
        if (first && GameManager.Instance!.LastSceneType == SceneType.None) user.CurrentMap = CanEnterMap($"{user.LastMap}") ? user.LastMap : MapType.House;
        if (user.CurrentMap == MapType.BeachParty && !BeachActivityController.IsOpen) user.CurrentMap = CanEnterMap($"{user.CurrentTopMap}") ? user.CurrentTopMap : MapType.House;
        // The beach has a panel of its own.
        var onBeach = user.CurrentMap == MapType.BeachParty;
        if (!first && onBeach != (Status == VuzEnvStatus.BeachPartyMap)) Status = onBeach ? VuzEnvStatus.BeachPartyMap : VuzEnvStatus.Normal;

        var path = MapManager.PathOf(user.CurrentMap);
        // Read in a step of its own: that takes as long as making it.
        AssetUtility.LoadAsset(path);
        yield return null;

        var slice = new Slice();
        var made = AssetUtility.InstantiatePrefab(path)!;
        made.Name = "VuzEnv";
        if (first) made.SetParent(Object, keepWorld: false);
        else SoundManager.PlayMapBGM(user.CurrentMap);
        _mapManager = made.Get<MapManager>()!;
        _mapManager.mapCamera = mapCamera;
        yield return _mapManager.LoadResouce(slice, SetProcess, finished);
    }

    /// <summary>After a level the first part of the bar belongs to the scene.</summary>
    void SetProcess(float progress)
    {
        const float ofScene = 0.6f;
        if (GameManager.Instance!.HasLoadingScene) LoadingTips.Instance.Alive()?.SetProgress(ofScene + (1 - ofScene) * progress);
        else _loadMapProcess = progress;
    }

    IEnumerator OnProcess(Action? then)
    {
        var screen = LoadingTips.Instance.Alive();
        while (_loadMapProcess < 1)
        {
            screen?.SetProgress(_loadMapProcess);
            yield return null;
        }
        screen?.SetProgress(1);
        screen?.Hide(() =>
        {
            then?.Invoke();
            OnLoadingFinished();
        });
        BeginMap();
        Scenes.LeaveOldPictures();
        UpdateOperable();
        OnLoadingFinishedBeforeAnim(true);
    }

    /// <summary>The map is about to be seen.</summary>
    public void OnLoadingFinishedBeforeAnim(bool changed)
    {
        EventManager.ExecuteEvent(BeforeEnterMapAnimEvent);
        if (changed) EventManager.ExecuteEvent(MapChangeFinishedEvent);
        UpdateOperable();
    }

    /// <summary>It is seen, or what opened meanwhile is.</summary>
    public void OnLoadingFinished()
    {
        UpdateOperable();
        EventManager.ExecuteEvent(AfterEnterMapAnimEvent);
    }
}

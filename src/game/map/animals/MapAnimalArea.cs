using WqKit;

namespace Brisklume;

/// <summary>Whether a bird belongs to the map or came for a bonus level.</summary>
public enum MapAnimalGenerateSource { Default, BonusLevel }

/// <summary>A part of the map with the animals that live there, and the places between which they go to and fro.</summary>
public sealed class MapAnimalArea : Component
{
    const string Art = "Assets/Art/AbResources/VuzEnv/Default/";

    /// <summary>Of the birds that belong to the map.</summary>
    static readonly BirdType[] defaultBirdTypes = [BirdType.GraySparrow, BirdType.BlueSparrow, BirdType.YellowSparrow];

    /// <summary>Nobody comes here before this task is finished.</summary>
    public string TaskId = "";

    /// <summary>Birds that leave the map fly here, and no others.</summary>
    public MapBirdPoint? southPoint;

    /// <summary>Where a new bird lands, before the eyes of who waits for it. No other comes here.</summary>
    public MapBirdPoint? arrivalPoint;

    /// <summary>Places of each kind are below these, and the animals as well.</summary>
    public SceneObject? birdsHolder, butterflysHolder, beeHolder;
    public int birdCount, butterflyCount, beeCount;

    /// <summary>Those that walk are made with the map.</summary>
    public SceneObject? terrestrialAnimalsHolder;

    readonly Dictionary<BirdType, List<MapBirdPoint>> _mapBirdPoints = [];
    readonly List<MapBird> _mapBirds = [], _bounsMapBirds = [];
    readonly List<MapButterfly> _mapButterflys = [];
    readonly List<MapBee> _mapBees = [];
    List<MapButterflyPoint> _mapButterflyPoints = [];
    List<MapBeeFlyPoint> _mapBeeFlyPoints = [];
    List<MapTerrestrialAnimal> _mapTerrestrialAnimals = [];
    bool _pause;
    float _seen = 1;

    public IReadOnlyList<MapBird> MapBirds => _mapBirds;

    protected override void OnCreate()
    {
        foreach (var point in birdsHolder?.GetAllInChildren<MapBirdPoint>() ?? [])
            foreach (var type in point.targetBirdTypes)
            {
                if (point == southPoint || point == arrivalPoint) continue;
                if (!_mapBirdPoints.TryGetValue(type, out var points)) _mapBirdPoints[type] = points = [];
                points.Add(point);
            }
        _mapButterflyPoints = butterflysHolder?.GetAllInChildren<MapButterflyPoint>() ?? [];
        _mapBeeFlyPoints = beeHolder?.GetAllInChildren<MapBeeFlyPoint>() ?? [];
        _mapTerrestrialAnimals = terrestrialAnimalsHolder?.GetAllInChildren<MapTerrestrialAnimal>() ?? [];
    }

    protected override void OnStart()
    {
        var first = Rng.Range(0, defaultBirdTypes.Length);
        for (var i = 0; i < birdCount; i++) AddMapBird(defaultBirdTypes[(first + i) % defaultBirdTypes.Length], MapAnimalGenerateSource.Default);
        for (var i = 0; i < butterflyCount; i++) AddMapButterfly();
        for (var i = 0; i < beeCount; i++) AddMapBee();
    }

    public void UpdateActive() => Object.SetActive(TaskId == "" || MapManager.Current.Alive()?.User?.GetTaskInfo(TaskId).Status == TaskStatus.Finish);

    // ---- who lives here

    public MapBird? AddMapBird(BirdType type, MapAnimalGenerateSource source)
    {
        if (!_mapBirdPoints.ContainsKey(type))
        {
            WqDebug.LogError($"[MapAnimalArea]AddMapBird:birdType = {type}, name = {Object.Name}");
            return null;
        }
        if (Make<MapBird>($"MapBird_{type}", birdsHolder!) is not { } bird) return null;
        bird.Init(this, type, source);
        _mapBirds.Add(bird);
        if (source == MapAnimalGenerateSource.BonusLevel) _bounsMapBirds.Add(bird);
        return bird;
    }

    public void AddMapButterfly()
    {
        if (!HasRoom(_mapButterflyPoints, _mapButterflys.Count, nameof(AddMapButterfly), nameof(_mapButterflyPoints))) return;
        if (Make<MapButterfly>("MapButterfly", butterflysHolder!) is not { } butterfly) return;
        butterfly.Init(this);
        _mapButterflys.Add(butterfly);
    }

    public void AddMapBee()
    {
        if (!HasRoom(_mapBeeFlyPoints, _mapBees.Count, nameof(AddMapBee), nameof(_mapBeeFlyPoints)) || Make<MapBee>("MapBee", beeHolder!) is not { } bee) return;
        bee.Init(this);
        _mapBees.Add(bee);
    }

    /// <summary>There is a place for each of them.</summary>
    bool HasRoom<T>(List<T> points, int count, string adding, string name)
    {
        if (points.Count > 0 && count == points.Count)
            WqDebug.LogError($"[MapAnimalArea]{adding}: {name} = {typeof(T).Name}[], {name}.Length = {count}, name = {Object.Name}");
        return count < points.Count;
    }

    T? Make<T>(string template, SceneObject holder) where T : Component
    {
        var made = AssetUtility.InstantiatePrefab(Art + template + ".prefab");
        made?.SetParent(holder, keepWorld: false);
        made?.SetActive(!_pause);
        return made?.Get<T>();
    }

    public void RemoveMapBird(MapBird bird)
    {
        if (_mapBirds.Remove(bird)) bird.Object.Destroy();
    }

    public void RemoveMapBird(MapAnimalGenerateSource source)
    {
        for (var i = _mapBirds.Count - 1; i >= 0; i--)
            if (_mapBirds[i].MapAnimalGenerateSource == source) RemoveMapBird(_mapBirds[i]);
    }

    public void DestroyBonusBirds()
    {
        foreach (var bird in _bounsMapBirds)
            if (_mapBirds.Remove(bird)) bird.Object.DestroyNow();
        _bounsMapBirds.Clear();
    }

    /// <summary>They leave the map for good.</summary>
    public void BirdsFlyToSouth(MapAnimalGenerateSource source)
    {
        foreach (var bird in _mapBirds)
            if (bird.MapAnimalGenerateSource == source) bird.NextMapBirdPoint = southPoint;
    }

    // ---- where they go

    public MapBirdPoint? GetRandomMapBirdPoint(MapBirdPoint? avoid, BirdType type) => AnyBut(avoid, _mapBirdPoints[type]);
    public MapButterflyPoint? GetRandomMapButterflyPoint(MapButterflyPoint? avoid) => AnyBut(avoid, _mapButterflyPoints);
    public MapBeeFlyPoint? GetRandomMapBeePoint(MapBeeFlyPoint? avoid) => AnyBut(avoid, _mapBeeFlyPoints);

    /// <summary>Where there is only one place, they stay.</summary>
    static T? AnyBut<T>(T? avoid, List<T> points) where T : MapAnimalPoint
    {
        var start = Rng.Range(0, points.Count);
        for (var i = 0; i < points.Count; i++)
            if (points[(start + i) % points.Count] is var point && point != avoid) return point;
        return avoid;
    }

    // ---- each frame

    protected override void OnLateUpdate()
    {
        Fade();
        if (_pause || GameManager.Instance is not { IsActiveMapScene: true }) return;
        // A bird that has left the map takes itself off the list.
        for (var i = _mapBirds.Count - 1; i >= 0; i--) _mapBirds[i].Step();
        foreach (var butterfly in _mapButterflys) butterfly.Step();
        foreach (var bee in _mapBees) bee.Step();
        foreach (var animal in _mapTerrestrialAnimals) animal.Step();
    }

    /// <summary>While the map rests nobody is seen. False when that is no change.</summary>
    public bool PauseOrResume(bool pause)
    {
        if (_pause == pause) return false;
        _pause = pause;
        return true;
    }

    void Fade()
    {
        const float time = 0.2f;
        if (_seen == (_pause ? 0 : 1)) return;
        _seen = Math.Clamp(_seen + (_pause ? -Clock.Delta : Clock.Delta) / time, 0, 1);
        foreach (var bird in _mapBirds) bird.Show(_seen);
        foreach (var butterfly in _mapButterflys) butterfly.Show(_seen);
        foreach (var bee in _mapBees) bee.Show(_seen);
        foreach (var animal in _mapTerrestrialAnimals) animal.Show(_seen);
    }
}

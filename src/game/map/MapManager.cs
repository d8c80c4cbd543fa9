using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>The loaded map with all that is on it. It knows whose house is shown, lets things move, and answers clicks.</summary>
public sealed partial class MapManager : Component, IDraggable
{
    public const string MAP_OBJECT_ON_CLICK = "MAP_OBJECT_ON_CLICK";

    public static MapManager? Current { get; private set; }

    /// <summary>The template of a map.</summary>
    public static string PathOf(MapType map) => $"Assets/Art/AbResources/VuzEnv/Default/{map}Default/VuzEnv";

    /// <summary>How far the camera goes.</summary>
    public ViewSize viewSize = new();

    /// <summary>The place on the floor at which it is first looked.</summary>
    public Vector3 entrance;

    /// <summary>The areas of its animals, as they are made when the map is to be seen.</summary>
    public SceneObject? animals;

    List<MapAnimalArea> _animalAreas = [];

    /// <summary>Where the birds of bonus levels live.</summary>
    public MapAnimalArea? bonusLevelMapAnimalArea
    {
        get
        {
            var map = $"{GameManager.Instance?.User?.CurrentMap}";
            var path = MapConfig.Current.BonusLevelMapAnimalArea.GetValueOrDefault(map, "");
            if (path != "" && Object.Find<MapAnimalArea>(path) is { } area) return area;
            WqDebug.LogError(path == "" ? $"当前地图对应的BonusLevelMapAnimalArea不存在，map : {map}" : $"当前地图上找不到bonusAnimalPath ： {path}");
            return null;
        }
    }

    readonly Dictionary<string, MapObject> _objects = [];
    bool _init, _pause;
    long _pauseAskedAt = -1;

    /// <summary>A scene that begins as soon as the map is free for it.</summary>
    public string NextCutsceneId { get; set; } = "";

    /// <summary>From 0 to 1; 1.01 when everything has loaded.</summary>
    public float LoadResouceProgress { get; private set; }

    public IReadOnlyDictionary<string, MapArea> mapArea => _areas;
    readonly Dictionary<string, MapArea> _areas = [];

    public IReadOnlyDictionary<string, MapObject> MapObjects => _objects;

    public static bool AreaResourceIsDownloaded => true;

    /// <summary>Whose house is shown.</summary>
    public UserModel? User
    {
        get => field ?? GameManager.Instance?.User;
        set
        {
            if (ReferenceEquals(field, value)) return;
            field = value;
            ClickFeedbackConfig.Current.Forget(null);
            UpdateViews();
            ChangeHost();
            Scenes.LeaveOldPictures();
        }
    }

    public bool IsSelfMap => User is { CurrUser: true };

    public MapCamera? mapCamera
    {
        get;
        set
        {
            field = value;
            value?.viewSize = viewSize;
        }
    }

    protected override void OnCreate()
    {
        if (Current.Alive() is { } other && !ReferenceEquals(other, this))
        {
            WqDebug.LogError("There is a map already");
            Object.Destroy();
            return;
        }
        Current = this;
        EventManager.RegisterEvent<string>(TaskInfo.FinishTaskEvent, OnTaskFinished);
        EventManager.RegisterEvent<Cutscene, CutsceneStartType>(CutsceneManager.CutsceneStartEvent, OnCutsceneStarted);
        EventManager.RegisterEvent<Cutscene, CutsceneStartType>(CutsceneManager.CutsceneFinishEvent, OnCutsceneFinished);
    }

    protected override void OnDestroy()
    {
        EventManager.UnregisterEvent<string>(TaskInfo.FinishTaskEvent, OnTaskFinished);
        EventManager.UnregisterEvent<Cutscene, CutsceneStartType>(CutsceneManager.CutsceneStartEvent, OnCutsceneStarted);
        EventManager.UnregisterEvent<Cutscene, CutsceneStartType>(CutsceneManager.CutsceneFinishEvent, OnCutsceneFinished);
        if (ReferenceEquals(Current, this)) Current = null;
    }

    /// <summary>What it has repaired shows itself in the task's scene, and without one now.</summary>
    void OnTaskFinished(string task)
    {
        if (TaskConfig.Current.GetItem(task) is not { sBuildCutsceneId: not "" }) UpdateViews();
    }

    // ---- loading

    /// <param name="slice">Of this frame, in which the map itself was made.</param>
    public IEnumerator LoadResouce(Slice slice, Action<float> progress, Action? finished)
    {
        foreach (var done in LoadParts())
        {
            LoadResouceProgress = done;
            if (!slice.IsOver) continue;
            progress(done);
            yield return null;
            slice = new();
        }
        yield return null;
        LoadResouceProgress = 1.01f;
        progress(LoadResouceProgress);
        finished?.Invoke();
    }

    /// <summary>Brings in the areas, and then what each thing wears. Tells each time how much is done.</summary>
    IEnumerable<float> LoadParts()
    {
        yield return 0;
        foreach (var place in Object.Find("Events")?.GetAllInChildren<MapSpot>(true) ?? []) AddPoints(place);
        var all = AreaConfig.Current.items;
        var map = GameManager.Instance!.User!.CurrentMap.ToString();
        foreach (var item in all.Where(area => area.MapType == map))
        {
            var area = _areas[item.id] = new(item, this);
            var done = _areas.Count * 0.4f / all.Count;
            area.LoadResource(false);
            yield return done;
            area.LoadData();
            yield return done;
            LoadUnlockCharactors();
            yield return done;
        }
        var dressed = 0;
        foreach (var thing in _objects.Values.ToArray())
        {
            thing.RecoverSkin();
            yield return 0.4f + ++dressed * 0.58f / _objects.Count;
        }
    }

    /// <summary>Takes note of the things below an object.</summary>
    public void LoadDataOfGameObject(SceneObject below)
    {
        foreach (var thing in below.GetAllInChildren<MapObject>(true))
            if (!_objects.TryAdd(thing.id, thing)) WqDebug.LogError($"[MapManager]LoadDataOfGameObject: more than one MapObject = {thing.id}");
            else
            {
                AddPoints(thing.Get<MapSpot>());
                if (thing is MapEnviromentObject furniture) AddSigns(furniture);
            }
    }

    /// <summary>One tells that its looks can be chosen, another one how long it takes to build, and one that there is mail.</summary>
    void AddSigns(MapEnviromentObject thing)
    {
        if (thing.MapObjectItem is { skinId: not "", isNoumenonObj: true } item && SkinConfig.Current.CanEdit(item.skinId)) Add<MapIndicatorObject>("Map/LookSign").Init(thing);
        if (thing.id == MapMailBoxTips.Mailbox) Add<MapMailBoxTips>("Map/MailSign").Init(thing);
        foreach (var task in TaskConfig.Current.items.Values)
        {
            if (task.buildTime <= 0 || task.icon[(task.icon.LastIndexOf('/') + 1)..] != thing.id) continue;
            var sign = Add<MapBuildingInfoObject>("Map/BuildingSign");
            sign.id = task.id;
            sign.Init(thing);
        }

        T Add<T>(string template) where T : MapFloatingSign
        {
            var sign = Assets.Find<SceneObject>(template)!.Clone(Object).Get<T>()!;
            _signs.Add(sign);
            return sign;
        }
    }

    readonly List<MapFloatingSign> _signs = [];

    /// <summary>Something here has looks to choose from.</summary>
    public bool CanDecorate => _signs.Exists(static sign => sign is MapIndicatorObject looks && looks.IsActive());

    /// <summary>How far the next sign is, up to where neither hides the other.</summary>
    public float RoomAt(Vector3 place, MapFloatingSign asking)
    {
        var room = MapFloatingSign.Room * asking.Object.LocalScale.X;
        if (mapCamera is not { } eye) return room;
        foreach (var sign in _signs)
            if (sign != asking && sign.IsSeen) room = MathF.Min(room, Vector3.Distance(eye.WorldToCameraPoint(sign.Object.Position), eye.WorldToCameraPoint(place)));
        return room;
    }

    /// <summary>Once, when the map is to be seen.</summary>
    public void Init()
    {
        if (_init) return;
        if (animals?.Clone(Object) is { } made)
        {
            made.Name = "Animals";
            _animalAreas = made.GetAllInChildren<MapAnimalArea>(true);
            LoadDataOfGameObject(made);
        }
        UpdateViews();
        InitCharactorPositions();
        ViewEntrance();
        _init = true;
    }

    /// <summary>All that is seen of a thing or an area. It may still be behind a closed door.</summary>
    public MapFrame? FrameOf(string id)
    {
        if (mapCamera is not { } eye) return null;
        if (Object.Find<MapEventPlace>($"Events/{id}") is { } place) return place.FrameIn(eye);
        var seen = _areas.GetValueOrDefault(id)?.View ?? (_objects.GetValueOrDefault(id) as MapEnviromentObject)?.CurrSkin
            ?? _areas.Values.Select(area => area.FindClosed(id)).FirstOrDefault(static closed => closed != null);
        return seen == null ? null : MapFrame.Of(seen.GetAllInChildren<Sprite>(), eye);
    }

    /// <summary>Where people stand who are about a thing, also about that of a live event.</summary>
    public MapSpot? FindSpot(string id) => _objects.GetValueOrDefault(id)?.Get<MapSpot>() ?? Object.Find<MapSpot>($"Events/{id}");

    /// <summary>A scene shows all of a thing, and who stands there.</summary>
    /// <param name="people">The places of those who come to it.</param>
    /// <param name="near">From as near as the player can, if all of it fits.</param>
    public void ViewThing(string id, float time, IEnumerable<Vector3>? people = null, bool near = false)
    {
        if (mapCamera is not { } eye || FrameOf(id) is not { } thing) return;
        Vector2? round = null;
        if (FindSpot(id) is { IsReached: true } spot)
        {
            var all = Somebody(spot.Place);
            foreach (var place in people ?? spot.beside) all = all.With(Somebody(place));
            (thing, round) = (thing.With(all), all.Middle);
        }
        eye.ViewAll(thing, MapCover.Scene, near ? viewSize.Nearest : MapCamera.cameraDefaultOrthographicSize, time, round);

        MapFrame Somebody(Vector3 place)
        {
            var feet = eye.WorldToCameraPoint(place).AsVector2();
            return new(feet - new Vector2(0.6f, 0.2f), feet + new Vector2(0.6f, 2.1f));
        }
    }

    public void ViewEntrance() => mapCamera?.ViewPosition(MapSpace.ToWorld(entrance));

    public void UpdateViews()
    {
        foreach (var area in _areas.Values) area.LoadResource(true);
        foreach (var thing in _objects.Values) thing.RecoverSkin();
        foreach (var area in _animalAreas) area.UpdateActive();
        LoadUnlockCharactors();
    }

    // ---- life

    public bool IsPause => _pause;

    /// <summary>It is done in the next frame, but never during a scene that has taken over the map.</summary>
    public void SetPause(bool pause) => (_pause, _pauseAskedAt) = (pause, Clock.Frame);

    protected override void OnUpdate()
    {
        if (!_init) return;
        if (_pauseAskedAt >= 0 && _pauseAskedAt < Clock.Frame && CutsceneManager.Current?.Has(CutsceneStartType.Block) != true) UpdateObjectsPauseOrResume(_pause);
        foreach (var thing in _objects.Values)
            if (thing.Object.ActiveSelf) thing.Step();
        if (_pause || !IsSelfMap || CutsceneManager.Current?.Has(CutsceneStartType.Block) == true) return;
        if (NextCutsceneId != "" && EventCutsceneTrigger.Current is not { IsWaiting: true })
        {
            if (FeedbackConfig.Current.CanPlayFeedback()) CutsceneManager.Current?.Play(NextCutsceneId, CutsceneStartType.MapNext, trackable: false);
            NextCutsceneId = "";
        }
        StepCharactors();
    }

    void UpdateObjectsPauseOrResume(bool pause)
    {
        _pauseAskedAt = -1;
        var hidesPeople = _pasusExceptKeys.Count > 0 || VuzEnvController.current is { Status: VuzEnvStatus.Cutscene or VuzEnvStatus.Editer };
        foreach (var thing in _objects.Values)
            if (_pasusExceptKeys.Contains(thing.id)) thing.PauseOrResume(false);
            else if (thing is MapCharactorObject who)
            {
                var isAway = IsAway(who) || !pause && CutsceneManager.Current?.Get(CutsceneStartType.Block)?.HasSomebodyBehind(who.Object.Position) == true;
                who.PauseOrResume(pause || isAway, changeActive: hidesPeople || isAway);
            }
            else thing.PauseOrResume(pause);
        foreach (var area in _animalAreas) area.PauseOrResume(pause);
    }

    /// <summary>Whoever works on something is there already when the player comes back.</summary>
    public void ReplayBuildingCutscene()
    {
        var user = GameManager.Instance!.User!;
        foreach (var task in user.GetTasks(TaskStatus.Build))
            if (TaskConfig.Current.GetItem(task) is { } item && _areas.ContainsKey(item.areaId))
            {
                CutsceneManager.Current?.Play(item.GetStartBuildCutsceneIdPath(), CutsceneStartType.OtherNoBlock, trackable: false)?.Skip();
                // The camera is the player's.
                mapCamera?.FinishViewInfo();
            }
    }

    /// <summary>The camera moves it; what the finger went down on isn't clicked.</summary>
    void IDraggable.Dragged(PointerEvent e) { }
}

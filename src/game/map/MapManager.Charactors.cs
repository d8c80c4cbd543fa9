using WqKit;

namespace Brisklume;

/// <summary>Who lives on the map, and where each of them may go.</summary>
public sealed partial class MapManager
{
    readonly Dictionary<string, MapCharactorObject> _charactors = [];
    readonly Dictionary<string, MapPoint> _mapPoints = [];
    readonly Dictionary<string, List<MapPoint>> _charactorIdelPoints = [];

    /// <summary>Who acts in the scene that has taken over the map; all others are out of the way.</summary>
    readonly HashSet<string> _pasusExceptKeys = [];

    public IReadOnlyDictionary<string, MapCharactorObject> Charactors => _charactors;

    /// <summary>Somebody is sent there as soon as he can go.</summary>
    public MapPoint? NextPoints { get; set; }

    public MapPoint? GetPoint(string id) => _mapPoints.GetValueOrDefault(id);
    public MapCharactorObject? GetMapCharactorObject(string id) => _charactors.GetValueOrDefault(id);
    public IReadOnlyList<MapPoint> GetIdelPoints(string charactor) => _charactorIdelPoints.GetValueOrDefault(charactor) ?? [];

    void AddPoints(MapObject thing)
    {
        if (thing.Get<MapSpot>() == null) return;
        foreach (var item in MapPointConfig.Current.Items.Values)
        {
            if (item.ThingId != thing.id) continue;
            var point = _mapPoints[item.id] = new(item, thing, this);
            if (item.type != 0) continue;
            if (!_charactorIdelPoints.TryGetValue(item.CharactorId, out var points)) _charactorIdelPoints[item.CharactorId] = points = [];
            points.Add(point);
        }
    }

    // ---- who is here

    /// <summary>Everybody who has a place here by now. Strangers' houses are empty.</summary>
    void LoadUnlockCharactors()
    {
        if (!IsSelfMap) return;
        foreach (var point in _mapPoints.Values.ToArray())
            if (!_charactors.ContainsKey(point.MapPointItem.CharactorId) && point.IsUnlock) LoadCharactorModel(point.MapPointItem.CharactorId);
    }

    public MapCharactorObject? LoadCharactorModel(string id)
    {
        if (_charactors.TryGetValue(id, out var known)) return known;
        if (!CharactorConfig.Current.ContainsId(id) || AssetUtility.InstantiatePrefab($"Assets/Art/AbResources/VuzEnv/Charactors/{id}.prefab", check: false) is not { } made) return null;
        made.SetParent(Object, keepWorld: false);
        var who = made.Get<MapCharactorObject>()!;
        _charactors[id] = who;
        _objects[id] = who;
        if (_init) PutAtHome(who);
        return who;
    }

    /// <summary>The most important places are taken first.</summary>
    void InitCharactorPositions()
    {
        foreach (var who in _charactors.Values) PutAtHome(who);
    }

    void PutAtHome(MapCharactorObject who)
    {
        var free = GetIdelPoints(who.id).Where(static point => point.IsActive).ToList();
        if (free.FindAll(point => !IsTaken(point.Spot, who)) is { Count: > 0 } alone) free = alone;
        var best = free.Count == 0 ? 0 : free.Max(static point => point.MapPointItem.order);
        free.RemoveAll(point => point.MapPointItem.order < best);
        if (free.Count > 0) free[Rng.Range(0, free.Count)].InitCharactors();
        else who.Object.Position = Doorstep;
    }

    /// <summary>Where people come out who were where nobody can walk.</summary>
    public Vector3 Doorstep
    {
        get
        {
            const float reach = 3;
            var at = MapSpace.ToWorld(entrance);
            return Ground.Current is { } ground && ground.TryFindFree(new(at.X, at.Z), reach, out var free) ? ground.Place(free) : at;
        }
    }

    /// <summary>Somebody else is there, or on his way.</summary>
    public bool IsTaken(MapSpot spot, MapCharactorObject who)
    {
        foreach (var other in _charactors.Values)
            if (other != who && other.IsAt(spot)) return true;
        return false;
    }

    /// <summary>Several people at one thing stand side by side as the player sees them, so that nobody hides another one, and then in further rows.</summary>
    /// <param name="beside">Its own place is for somebody else.</param>
    public Vector3 FindRoomAt(MapSpot spot, MapCharactorObject who, bool beside = false)
    {
        const float width = 1;
        var back = Vector3.Normalize(spot.look) * -width;
        // On a seat there is room along its front.
        var aside = spot.isSeat ? Vector3.Cross(back, -Vector3.UnitY) : Vector3.Normalize(MapSpace.ToWorld(new(1, -1, 0))) * width;
        for (var row = 0; row < 4; row++)
            foreach (var steps in Steps)
            {
                var way = aside * (steps + row * 0.5f) + back * row;
                var place = spot.Place + way;
                if (way == default ? beside : spot.IsReached && Ground.Current?.IsFree(new(place.X, place.Z)) != true) continue;
                if (!_charactors.Values.Any(other => other != who && other.IsOn(place, width * 0.7f))) return way;
            }
        return default;
    }

    static readonly int[] Steps = [0, 1, -1, 2, -2];

    /// <summary>Asked in each frame by everybody who walks.</summary>
    public bool MeetsSomebody(MapCharactorObject who, Vector3 way)
    {
        foreach (var other in _charactors.Values)
            if (other != who && other.IsInTheWay(who.Object.Position, way)) return true;
        return false;
    }

    /// <summary>Notes the heads of all who are seen.</summary>
    public void FindHeads(List<Vector3> heads)
    {
        foreach (var who in _charactors.Values)
            if (who.Object.ActiveSelf) heads.Add(who.TalkPoint.Position);
    }

    // ---- what they do

    void StepCharactors()
    {
        if (NextPoints is { } next && next.CanAction(false))
        {
            next.TriggerAction(true);
            NextPoints = null;
        }
        foreach (var point in _mapPoints.Values)
            if (point.IsAction) point.Step();
        foreach (var who in _charactors.Values)
            if (who.IsFreeStatus(checkMapPoint: true, checkWalk: false)) who.ChangeMapPoint();
    }

    void OnCutsceneStarted(Cutscene scene, CutsceneStartType type)
    {
        var blocks = (type & CutsceneStartType.Block) == type;
        if (blocks) NextPoints = null;
        foreach (var id in scene.Actors)
        {
            if (blocks) _pasusExceptKeys.Add(id);
            if (_charactors.GetValueOrDefault(id) is not { } who) continue;
            who.ResetAnim();
            who.SetCurrCutscene(scene);
        }
        if (blocks) UpdateObjectsPauseOrResume(true);
    }

    void OnCutsceneFinished(Cutscene scene, CutsceneStartType type)
    {
        if ((type & CutsceneStartType.Block) == type)
        {
            _pasusExceptKeys.Clear();
            _pauseAskedAt = Clock.Frame;
        }
        foreach (var id in scene.Actors)
        {
            if (_charactors.GetValueOrDefault(id) is not { } who || who.CurrCutscene != scene) continue;
            who.SetCurrCutscene(null);
            // Guests leave again.
            if (!GetIdelPoints(id).Any(static point => point.IsUnlock)) who.Leave();
        }
    }

    /// <summary>He has gone.</summary>
    internal void Forget(MapCharactorObject who)
    {
        _charactors.Remove(who.id);
        _objects.Remove(who.id);
    }
}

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

    /// <summary>He has a place here by now. Others only come for a scene.</summary>
    public bool LivesHere(string charactor) => GetIdelPoints(charactor).Any(static point => point.IsUnlock);

    /// <summary>What people do at a thing, also at that of a live event.</summary>
    void AddPoints(MapSpot? spot)
    {
        if (spot == null) return;
        foreach (var item in MapPointConfig.Current.Items.Values)
        {
            if (item.ThingId != spot.Object.Name) continue;
            var point = _mapPoints[item.id] = new(item, spot, this);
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
        foreach (var id in _charactorIdelPoints.Keys)
            if (!_charactors.ContainsKey(id) && LivesHere(id)) LoadCharactorModel(id);
    }

    public MapCharactorObject? LoadCharactorModel(string id)
    {
        if (_charactors.TryGetValue(id, out var known)) return known;
        if (!CharactorConfig.Current.ContainsId(id) || AssetUtility.InstantiatePrefab(MapCharactorObject.PathOf(id), check: false) is not { } made) return null;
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
        if (free.Count > 0) free[Rng.Range(0, free.Count)].InitCharactors(who);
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

    /// <summary>As many others are there, or on their way, as the thing has places; or somebody at another thing stands so near that one would hide the other.</summary>
    public bool IsTaken(MapSpot spot, MapCharactorObject who)
    {
        var free = 1 + spot.beside.Length;
        foreach (var other in _charactors.Values)
            if (other == who || !other.IsHere) continue;
            else if (other.IsAt(spot)) free--;
            else if (IsHidden(other.Goal - spot.Place)) return true;
        return free <= 0;
    }

    /// <summary>How broad people are, with some air. Those who stand side by side are so far from each other.</summary>
    const float BodyWidth = 1.4f, BodyHeight = 2;

    /// <summary>Where others stand who come to the same thing: bodies to the right and steps downwards in the picture. The last ones are for where there is no room.</summary>
    static readonly Vector2[] Around =
    [
        new(1, 0), new(-1, 0), new(1, 0.8f), new(-1, 0.8f), new(1, -0.8f), new(-1, -0.8f), new(1, 1.6f), new(-1, 1.6f), new(1, -1.6f), new(-1, -1.6f), new(2, 0), new(-2, 0),
        new(2, 0.8f), new(-2, 0.8f), new(2, -0.8f), new(-2, -0.8f), new(2, 1.6f), new(-2, 1.6f), new(2, -1.6f), new(-2, -1.6f),
        new(3, 0), new(-3, 0), new(3, 1.6f), new(-3, 1.6f), new(3, -1.6f), new(-3, -1.6f),
        new(0, 3.2f), new(0, -3.2f), new(2, 3.2f), new(-2, 3.2f), new(2, -3.2f), new(-2, -3.2f), new(4, 0), new(-4, 0), new(0.7f, 0), new(-0.7f, 0), new(0.7f, 0.8f), new(-0.7f, 0.8f), new(0.7f, -0.8f), new(-0.7f, -0.8f), new(0.2f, 1.6f), new(-0.2f, -1.6f),
    ];

    static readonly Vector3 Right = Vector3.Normalize(MapSpace.ToWorld(new(1, -1, 0))), Down = Vector3.Normalize(MapSpace.ToWorld(new(1, 1, 0)));

    /// <summary>Where somebody stands who comes to a thing now: not before the knees of whoever sits there.</summary>
    public Vector3 FindRoomAt(MapSpot spot, MapCharactorObject who)
    {
        var others = _charactors.Values.Where(other => other != who && other.IsHere).ToArray();
        return FindRoomAt(spot, Array.ConvertAll(others, static other => other.Goal), who.Object.Position, beside: Array.Exists(others, other => other.SitsAt(spot)));
    }

    /// <summary>Several people at one thing stand side by side, as near as they can to what it is about, and nobody hides another one.</summary>
    /// <param name="taken">Where others stand, or will.</param>
    /// <param name="from">Where he comes from. He needn't pass the others.</param>
    /// <param name="beside">The thing's own place is for somebody else.</param>
    /// <returns>From there to his place.</returns>
    public Vector3 FindRoomAt(MapSpot spot, IReadOnlyCollection<Vector3> taken, Vector3? from = null, bool beside = false)
    {
        const float hiding = 4, detour = 0.3f, elsewhere = 20;
        if (!beside && HasRoom(spot, default, taken)) return default;
        foreach (var place in spot.beside)
            if (HasRoom(spot, place - spot.Place, taken) && !taken.Any(other => IsHidden(other - place, 1, 2))) return place - spot.Place;
        var middle = spot.Get<MapEnviromentObject>() is { } thing ? MapSpace.ToGround(thing.PointOf(default)) : spot.Place;
        var (best, least) = (Vector3.Zero, float.MaxValue);
        foreach (var steps in Around)
        {
            var way = Right * steps.X * BodyWidth + Down * steps.Y;
            var place = spot.Place + way;
            var hidden = taken.Count(other => IsHidden(other - place)) + (IsHidden(way) || spot.isSeat && IsHidden(spot.seat - place) ? 1 : 0) + (IsBefore(spot, place) ? 1 : 0);
            var cost = way.Length() + Vector3.Distance(place, middle) / 2 + hidden * hiding + (from is { } start ? Vector3.Distance(start, place) * detour : 0);
            if (cost >= least || !HasRoom(spot, way, taken)) continue;
            if (spot.IsReached && !IsNear(spot.Place, place)) cost += elsewhere;
            if (cost < least) cost += ShareCovered(spot, place) * 2 * hiding;
            if (cost < least) (best, least) = (way, cost);
        }
        return best;
    }

    /// <summary>Two who are no farther from each other hide more than each other's feet.</summary>
    static bool IsHidden(Vector3 between, float width = BodyWidth - 0.1f, float height = 3) =>
        MathF.Abs(Vector3.Dot(between, Right)) < width && MathF.Abs(Vector3.Dot(between, Down)) < height;

    /// <summary>Whoever stands there is between the player and the other.</summary>
    public static bool IsBefore(Vector3 place, Vector3 other) => Vector3.Dot(place - other, Down) > 0 && IsHidden(place - other);

    /// <summary>Whether he would hide the thing of a live event, or be hidden by it.</summary>
    bool IsBefore(MapSpot spot, Vector3 place)
    {
        if (mapCamera is not { } eye || spot.Get<MapEventPlace>()?.FrameIn(eye) is not { } thing) return false;
        var feet = eye.WorldToCameraPoint(place);
        // The corners of its frame are empty.
        return MathF.Abs(feet.X - thing.Middle.X) < thing.Size.X * 0.4f && feet.Y < thing.Max.Y && feet.Y + BodyHeight > thing.Min.Y;
    }

    /// <summary>Parts of somebody's body, seen from his feet. Animals have the lower ones.</summary>
    static readonly Vector2[] Body = [new(-0.25f, 0.3f), new(0.25f, 0.3f), new(-0.25f, 0.7f), new(0.25f, 0.7f), new(-0.25f, 1.1f), new(0.25f, 1.1f), new(-0.25f, 1.5f), new(0.25f, 1.5f)];

    /// <summary>How much of whoever stands there is hidden by things before him.</summary>
    internal float ShareCovered(MapSpot spot, Vector3 place)
    {
        if (mapCamera is not { } eye || MapOrder.Current is not { } order) return 0;
        var (at, up) = (spot.IsReached ? order.At(place) : spot.order, eye.Object.ToWorld(Vector3.UnitY) - eye.Object.Position);
        var before = Object.GetAllInChildren<Sprite>().FindAll(thing => thing.Light == 0 && thing.Order > at && thing.Order < MapSpace.Air);
        return Body.Count(part => before.Exists(thing => IsOn(thing, place + Right * part.X + up * part.Y))) / (float)Body.Length;
    }

    /// <summary>Behind a wall he would be in another room.</summary>
    static bool IsNear(Vector3 from, Vector3 to)
    {
        const float detour = 2;
        return WayBetween(from, to) <= Vector3.Distance(from, to) + detour;
    }

    /// <summary>How far one walks.</summary>
    static float WayBetween(Vector3 from, Vector3 to)
    {
        if (Ground.Current?.FindWay(new(from.X, from.Z), new(to.X, to.Z), Way) != true) return float.MaxValue;
        var (length, at) = (0f, new Vector2(from.X, from.Z));
        foreach (var corner in Way) (length, at) = (length + Vector2.Distance(at, corner), corner);
        return length;
    }

    /// <summary>Where somebody sets out who comes in from the left or right edge of the picture: the shortest way to a place, if there is one no longer than this.</summary>
    public Vector3? FindWayIn(Vector3 to, float longest)
    {
        const float step = 0.25f;
        if (mapCamera is not { } eye || Ground.Current is not { } ground) return null;
        Vector3? best = null;
        foreach (var side in new[] { Right, -Right })
            foreach (var down in new[] { 0, 2, -2, 4, -4 })
                for (var far = step; far < longest; far += step)
                {
                    var from = to + side * far + Down * down;
                    if (eye.Sees(from) || eye.WillSee(from) || !ground.IsFree(new(from.X, from.Z))) continue;
                    if (WayBetween(from, to) is var way && way < longest) (best, longest) = (ground.Place(new(from.X, from.Z)), way);
                    break;
                }
        return best;
    }

    static readonly List<Vector2> Way = [];

    static bool HasRoom(MapSpot spot, Vector3 way, IReadOnlyCollection<Vector3> taken)
    {
        const float width = 0.7f;
        var place = spot.Place + way;
        return (way == default || !spot.IsReached || Ground.Current?.IsFree(new(place.X, place.Z)) == true) && taken.All(other => Vector3.Distance(other, place) >= width);
    }

    /// <summary>Asked in each frame by everybody who walks.</summary>
    public bool MeetsSomebody(MapCharactorObject who, Vector3 way)
    {
        foreach (var other in _charactors.Values)
            if (other != who && other.IsInTheWay(who.Object.Position, way)) return true;
        return false;
    }

    /// <summary>How far whoever walks there is behind those who go the same way: at 1 and more nobody hides another one. Asked in each frame.</summary>
    public float RoomBehind(MapCharactorObject who, Vector3 way)
    {
        const float width = BodyWidth, height = 3.2f;
        var room = float.MaxValue;
        foreach (var other in _charactors.Values)
            if (other != who && other.IsHere && other.GoesAlong(way) && other.Object.Position - who.Object.Position is var between && Vector3.Dot(between, way) > 0)
                room = MathF.Min(room, MathF.Max(MathF.Abs(Vector3.Dot(between, Right)) / width, MathF.Abs(Vector3.Dot(between, Down)) / height));
        return room;
    }

    /// <summary>Notes all who are seen.</summary>
    public void FindPeople(List<MapCharactorObject> people)
    {
        foreach (var who in _charactors.Values)
            if (who.Object.ActiveSelf) people.Add(who);
    }

    // ---- what they do

    void StepCharactors()
    {
        if (NextPoints is { } next && next.CanAction(false))
        {
            next.TriggerAction(true);
            NextPoints = null;
        }
        else SendForMeeting();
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
            who.SetCurrCutscene(scene);
            // The scene of a place is for those who are there.
            if (type == CutsceneStartType.Point) continue;
            who.SetCurrMapPoint(null, false);
            who.StandStill();
        }
        if (!blocks) return;
        if (scene.AllStay)
            foreach (var who in _charactors.Values)
                if (!_pasusExceptKeys.Contains(who.id)) who.MoveTo(null, null);
        UpdateObjectsPauseOrResume(!scene.AllStay);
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
            if (!LivesHere(id)) who.Leave();
        }
        // Without one, what was to come anyway still comes.
        if (FeedbackConfig.Current.GetCutsceneFinishMapCutsceneId(scene.Object.Name) is not "" and var next) NextCutsceneId = next;
    }

    /// <summary>He has gone.</summary>
    internal void Forget(MapCharactorObject who)
    {
        _charactors.Remove(who.id);
        _objects.Remove(who.id);
    }
}

namespace Brisklume;

/// <summary>
/// A place at a thing where one of the characters lingers. He walks there, does something a few times, and is free again. Where a little scene plays in place
/// of that, all who act in it come, and belong to the place until it is over.
/// </summary>
public sealed class MapPoint(MapPointItem item, MapSpot spot, MapManager map)
{
    /// <summary>Seconds that each of its actions takes, and sleep.</summary>
    const float ActionTime = 4, SleepTime = 18;

    readonly string[] _charactorIds = [.. item.CutsceneIds.SelectMany(AssetUtility.GetActors).Prepend(item.CharactorId).Distinct()];
    readonly HashSet<MapCharactorObject> _arrived = [];
    Cutscene? _cutscene;

    /// <summary>Actions that are left in this visit, counting down.</summary>
    int _leftMActionCount;

    public MapPointItem MapPointItem => item;
    public string id => item.id;
    public Vector3 Position => spot.stand;
    public MapSpot Spot => spot;

    public bool IsAction { get; private set; }

    /// <summary>It belongs to the player's people, also while a neighbour's house is shown.</summary>
    public bool IsUnlock => GameManager.Instance?.User is { } user && item.IsActive(user);
    public bool IsBoss => GameManager.Instance?.User is { } user && item.IsBoss(user);

    /// <summary>A live event may close it.</summary>
    public bool Enable { get; set; } = true;
    public bool IsActive => Enable && spot.Object.Active && IsEventOn && AreAll(static _ => true) && IsUnlock;

    bool IsEventOn => item.activeActivity == ActivityType.Undefined || ActivityManager.Instance?.GetController(item.activeActivity, false) is { IsRunning: true };

    /// <summary>All of them are on the map, and like that.</summary>
    bool AreAll(Func<MapCharactorObject, bool> like)
    {
        foreach (var id in _charactorIds)
            if (map.GetMapCharactorObject(id) is not { } who || !like(who)) return false;
        return true;
    }

    IEnumerable<MapCharactorObject> Charactors => _charactorIds.Select(map.GetMapCharactorObject).OfType<MapCharactorObject>();

    /// <param name="checkMapPoint">Not when somebody is at another place; else he may be called away from it, and ends what he is about there.</param>
    public bool CanAction(bool checkMapPoint) => IsActive && !item.mutexPoints.Any(id => map.GetPoint(id) is { IsAction: true })
        && AreAll(checkMapPoint ? static who => who.IsFreeStatus(checkMapPoint: true, checkWalk: true) : static who => who.CanBeCalled);

    /// <summary>Somebody would have to leave the site on which he works.</summary>
    public bool DisturbsWork => Charactors.Any(static who => who.CurrMapPoint is { IsBoss: true });

    /// <summary>He has been here all the time when the player comes.</summary>
    public void InitCharactors(MapCharactorObject who) => who.PutAt(spot);

    /// <param name="manual">Sent for: he comes even if he was here last.</param>
    public void TriggerAction(bool manual)
    {
        if (IsAction) return;
        IsAction = true;
        _arrived.Clear();
        foreach (var who in Charactors.ToArray())
        {
            // Whom a scene has seated here needn't get up to sit down again.
            var wasHere = who.LastMapPoint == this || who.SitsAt(spot) && item.sActions.Contains(MapCharactorObject.SitAction);
            who.SetCurrMapPoint(this, false);
            if (manual || !wasHere) who.MoveTo(spot, OnCharactorMoveFinish);
            else _arrived.Add(who);
        }
        BeginWhenAllAreHere();
    }

    void OnCharactorMoveFinish(MapCharactorObject who, bool interrupted)
    {
        if (!IsAction) return;
        _arrived.Add(who);
        if (interrupted) StopAction();
        else BeginWhenAllAreHere();
    }

    void BeginWhenAllAreHere()
    {
        if (_arrived.Count < _charactorIds.Length) return;
        if (MapPointItem.Any(item.CutsceneIds) is not "" and var scene)
        {
            _cutscene = CutsceneManager.Current?.Play(scene, CutsceneStartType.Point, trackable: false);
            if (_cutscene == null) StopAction();
            else _cutscene.Finished += _ => StopAction();
            return;
        }
        _leftMActionCount = item.mMaxCount + 1;
        if (MapPointItem.Any(item.sActions) is not "" and var action) PlayAnim(action, ActionTime);
        else DoMAction();
    }

    void PlayAnim(string action, float seconds)
    {
        foreach (var who in Charactors) who.PlayAnim(action, seconds);
    }

    public void Step()
    {
        if (_leftMActionCount > 0 && AreAll(static who => !who.IsPuase && who.IsFreeAnim(checkWalk: false))) DoMAction();
    }

    /// <summary>The first is always done, and each further one half of the times.</summary>
    void DoMAction()
    {
        _leftMActionCount--;
        var isFirst = _leftMActionCount == item.mMaxCount;
        if (_leftMActionCount < 1 || !isFirst && Rng.Range(0, 2) == 1 || MapPointItem.Any(item.mActions) is not (not "" and var action)) StopAction();
        else PlayAnim(action, action == MapCharactorObject.SleepAction ? SleepTime : ActionTime);
    }

    /// <summary>They are free to choose where to go next.</summary>
    public void StopAction()
    {
        if (!IsAction) return;
        (IsAction, _leftMActionCount) = (false, 0);
        foreach (var who in Charactors.ToArray())
        {
            if (who.CurrMapPoint != this) continue;
            if (!_arrived.Contains(who)) who.MoveTo(null, null);
            who.SetCurrMapPoint(null, true);
        }
        var scene = _cutscene;
        _cutscene = null;
        scene.Alive()?.Skip();
    }
}

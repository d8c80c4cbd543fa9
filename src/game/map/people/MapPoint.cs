namespace Brisklume;

/// <summary>A place at a thing where one of the characters lingers. He walks there, does something a few times, and is free again.</summary>
public sealed class MapPoint(MapPointItem item, MapObject thing, MapManager map)
{
    /// <summary>Seconds that each of its actions takes, and sleep.</summary>
    const float ActionTime = 4, SleepTime = 18;

    Cutscene? _cutscene;
    bool _arrived;

    /// <summary>Actions that are left in this visit, counting down.</summary>
    int _leftMActionCount;

    public MapPointItem MapPointItem => item;
    public string id => item.id;
    public MapObject Thing => thing;
    public Vector3 Position => Spot.stand;
    public MapSpot Spot => thing.Get<MapSpot>()!;

    public bool IsAction { get; private set; }
    public MapCharactorObject? Charactor => map.GetMapCharactorObject(item.CharactorId);

    /// <summary>It belongs to the player's people, also while a neighbour's house is shown.</summary>
    public bool IsUnlock => GameManager.Instance?.User is { } user && item.IsActive(user);
    public bool IsBoss => GameManager.Instance?.User is { } user && item.IsBoss(user);

    /// <summary>A live event may close it.</summary>
    public bool Enable { get; set; } = true;
    public bool IsActive => Enable && thing.Object.Active && Charactor != null && IsUnlock;

    /// <param name="checkMapPoint">Not when the character is at another place; else he may be called away from it.</param>
    public bool CanAction(bool checkMapPoint) =>
        IsActive && Charactor!.IsFreeStatus(checkMapPoint, checkWalk: true) && !item.mutexPoints.Any(id => map.GetPoint(id) is { IsAction: true });

    /// <summary>He has been here all the time when the player comes.</summary>
    public void InitCharactors() => Charactor!.PutAt(Spot);

    /// <param name="manual">Sent for: he comes even if he was here last.</param>
    public void TriggerAction(bool manual)
    {
        if (IsAction || Charactor is not { } who) return;
        IsAction = true;
        _arrived = false;
        var wasHere = who.LastMapPoint == this;
        who.SetCurrMapPoint(this, false);
        if (manual || !wasHere) who.MoveTo(Spot, OnCharactorMoveFinish);
        else Begin();
    }

    void OnCharactorMoveFinish(MapCharactorObject who, bool interrupted)
    {
        if (!IsAction) return;
        if (interrupted) StopAction();
        else Begin();
    }

    void Begin()
    {
        _arrived = true;
        if (MapPointItem.Any(item.CutsceneIds) is not "" and var scene)
        {
            _cutscene = CutsceneManager.Current?.Play(scene, CutsceneStartType.Point, trackable: false);
            if (_cutscene == null) StopAction();
            else _cutscene.Finished += _ => StopAction();
            return;
        }
        _leftMActionCount = item.mMaxCount + 1;
        if (MapPointItem.Any(item.sActions) is not "" and var action) Charactor!.PlayAnim(action, ActionTime);
        else DoMAction();
    }

    public void Step()
    {
        if (_arrived && _leftMActionCount > 0 && Charactor is { IsPuase: false } who && who.IsFreeAnim(checkWalk: false)) DoMAction();
    }

    /// <summary>The first is always done, and each further one half of the times.</summary>
    void DoMAction()
    {
        _leftMActionCount--;
        var isFirst = _leftMActionCount == item.mMaxCount;
        if (_leftMActionCount < 1 || !isFirst && Rng.Range(0, 2) == 1 || MapPointItem.Any(item.mActions) is not (not "" and var action)) StopAction();
        else Charactor!.PlayAnim(action, action == MapCharactorObject.SleepAction ? SleepTime : ActionTime);
    }

    /// <summary>He is free to choose where to go next.</summary>
    public void StopAction()
    {
        if (!IsAction) return;
        (IsAction, _leftMActionCount) = (false, 0);
        if (!_arrived) Charactor?.MoveTo(null, null);
        Charactor?.SetCurrMapPoint(null, true);
        var scene = _cutscene;
        _cutscene = null;
        scene.Alive()?.Skip();
    }
}

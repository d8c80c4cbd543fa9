using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>
/// The mother of the ducklings. She walks about and looks for them, stops now and then, runs from people who come too near, and quacks when she is
/// clicked. In the scenes of the event her little ones are with her.
/// </summary>
public sealed class DuckMomAnimal : ActivityMapThing, IContact
{
    public enum DuckState { Hide = 1, ClickFeedBack, Walk, Run, Still }

    const string MOM_DUCK_SOUND = "Assets/Art/AbResources/Activity/DailyEventFindingDucks/Mamma_Duck_Quack_Ver_1.wav";
    const float _changePathRate = 0.2f, _foundRadius = 2, _speed = 1, _runSpeed = 2;

    /// <summary>Seconds until the next of her little ones follows.</summary>
    const float OneAfterAnother = 0.18f;

    public Skeleton[] ducklings = [];

    /// <summary>To where each of them runs, seen from her, in the picture.</summary>
    public Vector2[] hideouts = [];

    Vector3[] _nests = [];
    int _currentPathIndex, _nextPosIndex;
    DuckState _currentState = DuckState.Hide;
    Vector3 _moveDir;
    float _lastTime;
    Routine? _running;

    public DuckState CurrentState => _currentState;

    /// <summary>Round which she walks on this map.</summary>
    Vector2[][] CurrentPahts { get; set; } = [];

    Vector3 Target => MapSpace.ToWorld(new(CurrentPahts[_currentPathIndex][_nextPosIndex], 0));

    protected override void OnCreate()
    {
        base.OnCreate();
        CurrentPahts = MapManager.Current?.Object.Get<MapHideouts>()?.walks ?? [];
        _nests = [.. ducklings.Select(static duckling => duckling.Object.LocalPosition)];
        ShowDucklings(false);
    }

    void ShowDucklings(bool shown)
    {
        foreach (var (i, duckling) in ducklings.Index())
        {
            duckling.Object.LocalPosition = _nests[i];
            duckling.Object.SetActive(shown);
        }
    }

    protected override void SetOrder(int order)
    {
        base.SetOrder(order);
        foreach (var duckling in ducklings) duckling.Order = order;
    }

    /// <summary>Alone, and where she came from: after the first scene, however much of it was seen, and for the last.</summary>
    public void InitDuckMom()
    {
        _running?.Stop();
        foreach (var duckling in ducklings) duckling.Object.StopAllActions();
        ShowDucklings(false);
        Object.LocalPosition = default;
        (spine.FlipX, _currentPathIndex, _nextPosIndex, _currentState) = (false, 0, 0, DuckState.Hide);
        SetOrder(MapOrder.Current?.At(Object.Position) ?? 0);
    }

    // ---- in scenes

    public override bool Does(string action) => action is "Together" or "Scatter" or "Gather" || base.Does(action);

    public override void Act(string action, float seconds)
    {
        _currentState = DuckState.Hide;
        if (action == "Together") ShowDucklings(true);
        else if (action is "Scatter" or "Gather") _running = StartRoutine(Run(home: action == "Gather"));
        else base.Act(action, seconds);
    }

    /// <summary>The little ones run off to hide, or come out again.</summary>
    IEnumerator Run(bool home)
    {
        const float way = 1.1f;
        ShowDucklings(!home);
        foreach (var (i, duckling) in ducklings.Index())
        {
            var (nest, away) = (_nests[i], _nests[i] + new Vector3(hideouts[i], 0));
            duckling.Object.SetActive(true);
            duckling.Object.LocalPosition = home ? away : nest;
            duckling.FlipX = hideouts[i].X > 0 != home;
            duckling.Play("Run", true);
            duckling.Object.RunActions(new WqMoveTo(way, home ? nest : away), new WqCallFunc(() =>
            {
                if (home) duckling.Play("Still", true);
                else duckling.Object.SetActive(false);
            }));
            SoundManager.EventThing("duckling");
            yield return Wait.Seconds(OneAfterAnother);
        }
    }

    // ---- by herself

    protected override void OnClick() => SetState(DuckState.ClickFeedBack);

    void SetState(DuckState state)
    {
        if (_currentState == state) return;
        _currentState = state;
        spine.Play(state switch { DuckState.ClickFeedBack => "Click", DuckState.Walk => "Walk", DuckState.Run => "Run", _ => "Still" }, true);
        _lastTime = state switch
        {
            DuckState.ClickFeedBack => spine.Length("Click"),
            DuckState.Still => spine.Length("Still"),
            _ => Vector3.Distance(Object.Position, Target) / SpeedOf(state),
        };
        if (state == DuckState.ClickFeedBack) SoundManager.PlaySoundBundle(MOM_DUCK_SOUND, 0, 1);
    }

    static float SpeedOf(DuckState state) => state == DuckState.Run ? _runSpeed : _speed;

    protected override void OnUpdate()
    {
        // In scenes she does what these tell her.
        spine.Frozen = _currentState != DuckState.Hide && !IsMapAwake;
        if (CurrentPahts.Length == 0 || !spine.Object.ActiveSelf || !IsMapAwake) return;
        if (_currentState is DuckState.Walk or DuckState.Run)
        {
            Object.Position += _moveDir * SpeedOf(_currentState) * Clock.Delta;
            if (_lastTime <= Clock.Delta) Object.Position = Target;
            SetOrder(MapOrder.Current?.At(Object.Position) ?? 0);
        }
        if ((_lastTime -= Clock.Delta) <= 0) RandomNextAction();
    }

    /// <summary>After a walk she stops, and after a stop she walks on. Otherwise chance decides.</summary>
    void RandomNextAction()
    {
        var next = _currentState;
        while (next == _currentState) next = (DuckState)Rng.Range((int)DuckState.Walk, (int)DuckState.Still + 1);
        if (next != DuckState.Walk)
        {
            SetState(DuckState.Still);
            return;
        }
        _nextPosIndex = (_nextPosIndex + 1) % CurrentPahts[_currentPathIndex].Length;
        if (Rng.Range(0f, 1f) <= _changePathRate && PointsOfOthers().ToArray() is { Length: > 0 } near)
            (_currentPathIndex, _nextPosIndex) = near[Rng.Range(0, near.Length)];
        Head(DuckState.Walk);
    }

    void Head(DuckState state)
    {
        var way = Target - Object.Position;
        _moveDir = way.Length() < 0.00001f ? default : Vector3.Normalize(way);
        spine.FlipX = Object.ToLocal(Target).X > 0;
        SetState(state);
    }

    Vector3 PlaceOf((int Path, int Point) at) => MapSpace.ToWorld(new(CurrentPahts[at.Path][at.Point], 0));

    /// <summary>The points of other ways to which she can cross over.</summary>
    IEnumerable<(int Path, int Point)> PointsOfOthers() =>
        from path in Enumerable.Range(0, CurrentPahts.Length)
        where path != _currentPathIndex
        from point in Enumerable.Range(0, CurrentPahts[path].Length)
        let place = PlaceOf((path, point))
        where Vector3.Distance(place, Object.Position) <= _foundRadius && Ground.Current?.Sees(Flat(Object.Position), Flat(place)) != false
        select (path, point);

    static Vector2 Flat(Vector3 place) => new(place.X, place.Z);

    /// <summary>Somebody comes too near: she runs to where he doesn't come from, as far away as she can.</summary>
    void IContact.Entered(Collider other)
    {
        if (other.Object.Tag != "Player" || CurrentPahts.Length == 0 || _currentState == DuckState.Hide || !IsMapAwake) return;
        var (danger, best, path) = (other.Object.Position - Object.Position, 0f, CurrentPahts[_currentPathIndex]);
        (int, int)[] ways = [(_currentPathIndex, _nextPosIndex), (_currentPathIndex, (_nextPosIndex + path.Length - 1) % path.Length), .. PointsOfOthers()];
        foreach (var to in ways)
        {
            var way = PlaceOf(to) - Object.Position;
            if (way.Length() <= best || Vector3.Dot(way, danger) >= MathF.Cos(MathF.PI / 4) * way.Length() * danger.Length()) continue;
            best = way.Length();
            (_currentPathIndex, _nextPosIndex) = to;
        }
        Head(DuckState.Run);
    }
}

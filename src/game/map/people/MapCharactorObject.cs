namespace Brisklume;

/// <summary>Somebody who lives on the map: walks, sits, and does things at his places and in scenes.</summary>
public sealed partial class MapCharactorObject : MapObject
{
    public const string StandAction = "Stand", SitAction = "Sit", StandUpAction = "StandUp", SleepAction = "Sleep", LieAction = "Lie";

    /// <summary>On these he says something without doing anything.</summary>
    public const string ClickOccasion = "Click", WelcomeOccasion = "Welcome";

    /// <summary>By this name the sayings of all hosts are listed.</summary>
    public const string HostVoice = "Host";

    /// <summary>Ends what runs on the second track: the one below shows again.</summary>
    const string FreeAction = "Free";

    /// <summary>What can be done without getting up.</summary>
    static readonly HashSet<string> SittingActions = ["Read", "Drink", "Think", "Look", "Wave", "Point", "Play"];

    /// <summary>What is done to a thing. All else is done towards the player, so that he sees the face.</summary>
    static readonly HashSet<string> WorkActions = ["Hammer", "Mend", "Brush", "Wipe", "Paint", "Dig", "Water", "Stir", "Play", "Look", "Point", "Sniff", "Take", "Feed"];

    public delegate void OnActionFinish(MapCharactorObject character, bool interrupted);

    /// <summary>How he looks from the front and from behind; animals also have drawings in which they sit and sleep.</summary>
    public SkeletonData front, back;
    public SkeletonData? sit, sleep;

    public Skeleton spine;

    /// <summary>Above it he speaks.</summary>
    public SceneObject headRoot;

    GroundAgent _agent;
    MoveTarget? _moveTarget;
    OnActionFinish? _onMoveFinish;

    /// <summary>What goes on all the time, what is done above it, and the seconds that are left of that.</summary>
    string _base = StandAction, _action = "";
    float _actionLeft;

    MapPoint? _currMapPoint;
    Cutscene? _currCutscene;

    /// <param name="Look">Along the floor.</param>
    sealed record MoveTarget(Vector3 Position, Vector3 Look, MapSpot? Spot);

    public MapPoint? LastMapPoint { get; private set; }
    public MapPoint? CurrMapPoint => _currMapPoint;
    public Cutscene? CurrCutscene => _currCutscene;

    /// <summary>The thing at which he stands or sits.</summary>
    public MapSpot? Spot { get; private set; }

    public override SceneObject TalkPoint => headRoot;

    public string Action => _action != "" ? _action : _base;

    protected override void OnCreate()
    {
        Object.Tag = "Player";
        _agent = Get<GroundAgent>()!;
        base.OnCreate();
        // Some have clothes for the place to which they have come.
        spine.InitialSkin = $"{GameManager.Instance?.User?.CurrentMap}";
        spine.Data = front;
        _legs = spine.Object.ToLocal((spine.Bone("leg_left") ?? spine.Bone("leg_front_left") ?? throw new InvalidOperationException($"{id} has no legs")).Position).Y;
        spine.Signalled += (_, sound) =>
        {
            // At home people work quietly.
            if (_currCutscene.Alive() != null && CutsceneManager.Current?.Has(CutsceneStartType.Block) == true) SoundManager.Work(sound);
        };
        ResetAnim();
    }

    // ---- what he does

    /// <summary>His template.</summary>
    public static string PathOf(string id) => $"Assets/Art/AbResources/VuzEnv/Charactors/{id}.prefab";

    public bool Does(string action) => front.Animations.ContainsKey(action);

    public override void PlayAnim(string name, bool loop = false, float startTime = 0) => PlayAnim(name, loop ? float.PositiveInfinity : 0);

    /// <summary>Does something for so many seconds, but at least once to its end.</summary>
    public void PlayAnim(string name, float seconds)
    {
        if (name is StandAction or SitAction || IsMove(name))
        {
            EndAction();
            _base = name;
        }
        else
        {
            // An animal that sleeps lies on the seat, if there is one.
            if (name == SleepAction && sleep != null) _base = Spot is { isSeat: true } ? SitAction : _base;
            else if (_base == SitAction && !SittingActions.Contains(name)) _base = StandAction;
            _action = name;
            _actionLeft = MathF.Max(MathF.Ceiling(seconds / spine.Length(name)) * spine.Length(name), 0.1f);
            if (float.IsNaN(_actionLeft)) _actionLeft = seconds;
            if (name != StandUpAction && !WorkActions.Contains(name)) FacePlayer();
        }
        Show();
        Sits();
        CheckTalk(name);
    }

    /// <summary>He may have something to say about it, as long as no scene is on.</summary>
    void CheckTalk(string action)
    {
        if (IsPuase || _currCutscene.Alive() != null || IsSceneOn || HasNoListener) return;
        // Where everybody talks, nobody listens.
        if (MapManager.Current.Alive() is not { } map || Talking(map) >= MostTalk) return;
        if (TalkConfig.Current.GetTalkId(Voice, action, _currMapPoint?.id ?? "") is not { } talk) return;
        CloseBubbleAction();
        Speak(talk);
    }

    /// <summary>The player doesn't see the map yet, or a lesson that is due would darken what is said.</summary>
    internal static bool HasNoListener => GameManager.Instance is { HasLoadingScene: true } || TutorialManager.Current?.CurrTutorial != null;

    static bool IsSceneOn =>
        CutsceneManager.Current is { } scenes && (scenes.Has(CutsceneStartType.Block) || scenes.Has(CutsceneStartType.Feedback) || scenes.Has(CutsceneStartType.Point));
    static int Talking(MapManager map) => map.Charactors.Values.Count(static who => who._bubble.Alive() is { IsActive: true });

    /// <summary>Nobody on the map says anything.</summary>
    public static bool IsSilent => !IsSceneOn && MapManager.Current.Alive() is { } map && Talking(map) == 0;

    /// <summary>By what name his sayings are listed.</summary>
    string Voice => MapManager.Current.Alive()?.Host == this ? HostVoice : id;

    /// <summary>Says something that suits the occasion, whoever else is talking. What he has said lately he doesn't say again.</summary>
    public void Say(string occasion)
    {
        if (TalkConfig.Current.GetAnswer(Voice, occasion) is not { } talk) return;
        foreach (var who in MapManager.Current!.Charactors.Values) who.CloseBubbleAction();
        Speak(talk);
    }

    /// <summary>For what he says in the name of somebody else.</summary>
    public SpeechBubble? OpenBubble()
    {
        var bubble = headRoot.Bubble<SpeechBubble>();
        _bubble = bubble;
        return bubble;
    }

    /// <summary>He greets whoever clicks on him, unless a scene does that or he has his hands full.</summary>
    protected override void OnClick()
    {
        base.OnClick();
        if (_currCutscene.Alive() != null || CutsceneManager.Current?.Has(CutsceneStartType.Feedback) == true) return;
        if (_action == "" && !IsMovingStatus && Array.Find(Greetings, greeting => spine.Length(greeting) > 0) is { } known) PlayAnim(known, 1);
        Say(ClickOccasion);
    }

    static readonly string[] Greetings = ["Wave", "Jump", "Stretch"];

    void Speak(TalkItem talk)
    {
        if (talk.image == "") Speak(headRoot.Bubble<SpeechBubble>(), bubble => bubble.Speak(talk.delay, $"sb.default.{talk.id}", autoStop: true, usePadding: false));
        else Speak(headRoot.Bubble<ImaginationBubble>(), bubble => bubble.Image(talk.delay, talk.image, autoStop: true, usePadding: false, id));

        void Speak<T>(T? bubble, Action<T> speak) where T : Bubble
        {
            _bubble = bubble;
            if (bubble != null) speak(bubble);
        }
    }

    const int MostTalk = 2;

    Bubble? _bubble;

    public void CloseBubbleAction()
    {
        _bubble.Alive()?.Stop();
        _bubble = null;
    }

    void EndAction()
    {
        if (_action == "") return;
        _action = "";
        spine.Play(FreeAction, track: 1);
    }

    bool IsMove(string name) => CharactorMoveAnimConfig.Current.IsMove(id, name);

    public bool IsAnim(IReadOnlyCollection<string> names) => names.Contains(Action);

    /// <summary>He is where he is, and does nothing that has an end.</summary>
    public bool IsFreeAnim(bool checkWalk) => !IsTurning && _action == "" && (checkWalk || !IsMove(_base));

    /// <summary>No scene needs him.</summary>
    public bool CanBeCalled => Object.ActiveSelf && _currCutscene.Alive() == null;

    public bool IsFreeStatus(bool checkMapPoint, bool checkWalk) =>
        CanBeCalled && !(checkMapPoint && _currMapPoint != null) && IsFreeAnim(checkWalk);

    /// <summary>Nobody stands in the way of the player's plans: whoever is held gives way to the thing behind him.</summary>
    public override void OnHoldPress(float? seconds)
    {
        _held ??= MapManager.Current?.ThingAt(Input.Touches.Count > 0 ? Input.Touches[0].Position : Input.Pointer);
        _held?.OnHoldPress(seconds);
        if (seconds == null) _held = null;
    }

    MapObject? _held;

    public override bool CanClick => base.CanClick && !IsTurning;

    // ---- where he belongs

    /// <param name="check">The place that he leaves counts as his last one.</param>
    public void SetCurrMapPoint(MapPoint? point, bool check)
    {
        var old = _currMapPoint;
        _currMapPoint = null;
        old?.StopAction();
        LastMapPoint = check ? old ?? LastMapPoint : null;
        _currMapPoint = point;
    }

    /// <summary>The scene from which he is called away is over.</summary>
    public void SetCurrCutscene(Cutscene? scene)
    {
        var old = _currCutscene;
        _currCutscene = scene;
        if (!ReferenceEquals(old, scene)) old.Alive()?.Skip();
        if (scene == null) return;
        // Small talk would lie over the scene.
        CloseBubbleAction();
        // A guest who was just leaving is needed again.
        if (_leaves) _isHidden = _leaves = false;
    }

    /// <summary>
    /// Chooses where to go next: mostly one of the places near him, or else the nearest, and where nobody else is. Boss places come before all others.
    /// Whoever has just been brought to one of them stays there at first: else all would leave a scene at once.
    /// </summary>
    public void ChangeMapPoint()
    {
        var near = Rng.Range(0, 4) == 0 ? float.MaxValue : 20;
        var map = MapManager.Current!;
        var (fallback, best, isBoss) = (LastMapPoint, float.MaxValue, LastMapPoint?.IsBoss == true);
        MapPoint? here = null;
        _targetIdelPoints.Clear();
        foreach (var point in map.GetIdelPoints(id))
        {
            var isHere = LastMapPoint == null && point.Spot == Spot;
            if (point == LastMapPoint || !point.CanAction(true) || !point.IsBoss && !isHere && map.IsTaken(point.Spot, this)) continue;
            if (point.IsBoss != isBoss)
            {
                if (isBoss) continue;
                isBoss = true;
                _targetIdelPoints.Clear();
                (fallback, best, here) = (null, float.MaxValue, null);
            }
            if (isHere) here = point;
            var distance = Vector3.Distance(point.Position, Object.Position);
            if (distance < near) _targetIdelPoints.Add(point);
            else if (distance < best) (fallback, best) = (point, distance);
        }
        if (_targetIdelPoints.Count == 0 && fallback != null) _targetIdelPoints.Add(fallback);
        if (here != null) here.TriggerAction(false);
        else if (_targetIdelPoints.Count > 0) _targetIdelPoints[Rng.Range(0, _targetIdelPoints.Count)].TriggerAction(false);
    }

    readonly List<MapPoint> _targetIdelPoints = [];

    /// <summary>Stands there and is free of all that was.</summary>
    public void ResetAnim()
    {
        CloseBubbleAction();
        SetCurrMapPoint(null, false);
        SetCurrCutscene(null);
        StandStill();
    }

    /// <summary>Ends what he is about, but stays in his scene and at his place.</summary>
    public void StandStill()
    {
        MoveTo(null, null);
        EndAction();
        _base = StandAction;
        Show();
        Sits();
    }

    /// <param name="changeActive">He isn't seen meanwhile.</param>
    public bool PauseOrResume(bool pause, bool changeActive)
    {
        var wasHidden = _isHidden;
        _isHidden = _leaves || pause && changeActive;
        if (!_isHidden) Object.SetActive(true);
        // Somebody may have taken his place meanwhile.
        if (wasHidden && !_isHidden && !_isSeated && !IsMovingStatus && Spot is { } spot) PutAt(spot);
        if (!base.PauseOrResume(pause)) return false;
        spine.Frozen = pause;
        _bubble.Alive()?.PauseOrResume(pause);
        _agent.Enabled = !pause;
        if (!pause && _moveTarget is { } target && IsMove(_base)) _agent.WalkTo(target.Position);
        return true;
    }

    public override bool PauseOrResume(bool pause) => PauseOrResume(pause, changeActive: false);

    // ---- each frame

    public override void Step()
    {
        base.Step();
        if (IsPuase) return;
        if (_action != "" && (_actionLeft -= Clock.Delta) <= 0)
        {
            EndAction();
            Show();
        }
        StepWalk();
        StepTurn();
        KeepBehind();
        GiveWay();
        spine.Order = Order;
    }

    /// <summary>After what he hides, before what hides him.</summary>
    int Order => _isSeated ? Spot!.seatOrder : _isAloft ? Spot!.order : MapOrder.Current?.At(Object.Position) ?? 0;
}

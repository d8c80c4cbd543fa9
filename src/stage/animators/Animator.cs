namespace Stage;

/// <summary>
/// Takes objects from one named state to another: when told to, when the conditions of a way are met, or by itself where one
/// state follows another. A state moves objects below the animator, and the skeleton beside it. It begins with the first.
/// </summary>
public sealed partial class Animator : Component
{
    public List<AnimatorState> States = [];

    /// <summary>Ways that are open in every state.</summary>
    public List<AnimatorWay> Ways = [];

    /// <summary>1 plays as it was drawn.</summary>
    [Runtime] public float Speed = 1;

    /// <summary>What it does now; while it passes into another state, still the old one.</summary>
    public AnimatorState? Current { get; private set; }

    /// <summary>The state that it is passing into.</summary>
    public AnimatorState? Entering { get; private set; }

    /// <summary>It begins to pass into this state.</summary>
    public event Action<AnimatorState>? Entered;

    /// <summary>Raised for the cues of its states.</summary>
    public event Action<string>? Signalled;

    readonly List<MovedObject> _moved = [];
    TrackEntry? _entry;
    float _mix, _left;

    /// <summary>The same number for the same name, on every machine.</summary>
    public static int Hash(string name)
    {
        var hash = 2166136261;
        foreach (var letter in name) hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }

    public bool Has(string state) => States.Exists(s => s.Name == state);

    /// <summary>Goes into a state, at once or within so many seconds; from its beginning, also when it is already there. An unknown one changes nothing.</summary>
    public void Play(string state, float mix = 0)
    {
        foreach (var known in States)
            if (known.Name == state)
            {
                Play(known, mix);
                return;
            }
    }

    public void Play(int hash, float mix = 0) => Play(States.Find(s => s.Hash == hash), mix);

    void Play(AnimatorState? next, float mix)
    {
        if (next == null) return;
        Current = Entering ?? Current;
        (Entering, _left, _mix) = (next, mix, mix);
        foreach (var moved in _moved) moved.Before = moved.Shown;
        if (mix <= 0) Arrive();
        _entry = null;
        if (Get<Skeleton>() is { } skeleton)
        {
            skeleton.DefaultMix = mix;
            _entry = skeleton.Play(next.Animation == "" ? next.Name : next.Animation, next.Loop);
        }
        next.Begin(_entry?.Length ?? 0);
        Entered.Tell(next);
        if (Live) Pose();
    }

    void Arrive() => (Current, Entering) = (Entering, null);

    protected override void OnEnable()
    {
        if (Current == null && States.Count > 0) Play(States[0], 0);
        else Pose();
    }

    /// <summary>Switched off by itself it stands still. When its object goes, all goes back to how it rests, to begin anew the next time.</summary>
    protected override void OnDisable()
    {
        if (Object.Active) return;
        (Current, Entering) = (null, null);
        _triggers.Clear();
        foreach (var moved in _moved) moved.Show(ObjectPose.Rest);
    }

    protected override void OnUpdate() => Advance(Clock.Delta);

    /// <summary>Lets time pass. With 0 it only goes the ways that have opened.</summary>
    public void Advance(float seconds)
    {
        if ((Entering ?? Current) is not { } state) return;
        if (Entering != null && (_left -= seconds) <= 0) Arrive();
        state.Time += seconds * Speed * state.Speed;
        if (_entry != null) _entry.TimeScale = Speed * state.Speed;
        TellCues(state);
        if (Entering == null && ReferenceEquals(Current, state)) GoOn(state);
        Pose();
    }

    void TellCues(AnimatorState state)
    {
        var (from, to, round) = (state.Told, state.Time, state.Loop ? state.Duration : 0);
        state.Told = to;
        foreach (var cue in state.Cues)
            if (cue.Times(to, round) > cue.Times(from, round)) Signalled.Tell(cue.Name);
    }

    void GoOn(AnimatorState state)
    {
        if ((FindOpen(Ways, state) ?? FindOpen(state.Ways, state)) is { } way)
        {
            foreach (var condition in way.Conditions) _triggers.Remove(condition.Name);
            Play(way.To, way.Mix);
        }
        else if (state is { AtEnd: true, Next: not "" }) Play(state.Next, state.Mix);
    }

    void Pose()
    {
        if ((Entering ?? Current) is not { } state) return;
        foreach (var moved in _moved) moved.Aim = ObjectPose.Rest;
        foreach (var motion in state.Motions) Find(motion.Of ?? Object).Aim = motion.At(state.Moment, state.Duration);
        var part = Entering == null ? 1 : 1 - _left / _mix;
        part = Ease.InOut(part);
        // Showing may switch objects off, and this one with them.
        for (var i = 0; i < _moved.Count; i++) _moved[i].Show(part >= 1 ? _moved[i].Aim : ObjectPose.Lerp(_moved[i].Before, _moved[i].Aim, part));
    }

    MovedObject Find(SceneObject o)
    {
        foreach (var moved in _moved)
            if (ReferenceEquals(moved.Object, o)) return moved;
        var added = new MovedObject(o);
        _moved.Add(added);
        return added;
    }
}

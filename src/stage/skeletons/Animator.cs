namespace Stage;

/// <summary>One of the things that an <see cref="Animator"/> can be busy with: an animation, and what comes after it.</summary>
[Authored]
public sealed class AnimatorState
{
    /// <summary>Of the state, and of the skeleton's animation.</summary>
    public string Name = "";
    public bool Loop;

    /// <summary>The state that follows by itself; without it the last moment stays.</summary>
    public string Next = "";

    /// <summary>Seconds in which the following state takes over.</summary>
    public float Mix;
}

/// <summary>
/// Takes the skeleton beside it from one named state to another: when told to, or by itself where one state follows another.
/// It begins with the first.
/// </summary>
public sealed class Animator : Component
{
    public List<AnimatorState> States = [];

    /// <summary>1 plays as it was drawn.</summary>
    [Runtime] public float Speed = 1;

    /// <summary>What it does now; while it passes into another state, still the old one.</summary>
    public AnimatorState? Current { get; private set; }

    /// <summary>The state that it is passing into.</summary>
    public AnimatorState? Entering { get; private set; }

    /// <summary>It begins to pass into this state.</summary>
    public event Action<AnimatorState>? Entered;

    TrackEntry? _entry;
    float _left;

    protected override void OnCreate()
    {
        if (Current == null && States.Count > 0) Play(States[0].Name);
    }

    /// <summary>Goes into a state, at once or within so many seconds. An unknown one changes nothing.</summary>
    public void Play(string state, float mix = 0)
    {
        if (States.Find(s => s.Name == state) is not { } next) return;
        Current = Entering ?? Current;
        (Entering, _left) = (next, mix);
        if (mix <= 0) Arrive();
        Entered?.Invoke(next);
        if (Get<Skeleton>() is not { } skeleton) return;
        skeleton.DefaultMix = mix;
        _entry = skeleton.Play(state, next.Loop);
    }

    void Arrive() => (Current, Entering) = (Entering, null);

    protected override void OnUpdate()
    {
        if (Entering != null && (_left -= Clock.Delta) <= 0) Arrive();
        if (_entry == null) return;
        _entry.TimeScale = Speed;
        if (Entering == null && _entry.Complete && Current is { Loop: false, Next: not "" } done) Play(done.Next, done.Mix);
    }
}

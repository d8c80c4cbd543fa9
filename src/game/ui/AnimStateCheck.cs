namespace Brisklume;

/// <summary>Plays a sound each time that the animator beside it has been in one of its states for a while.</summary>
public sealed class AnimStateCheck : Component
{
    /// <summary>The animator's state that this belongs to.</summary>
    public string state = "";

    /// <summary>Seconds after entering it.</summary>
    public float sfxTime;
    public string sfxName = "";

    Animator? _animator;
    float _time;
    bool _sfxPlayed = true;

    protected override void OnCreate()
    {
        _animator = Get<Animator>();
        if (_animator == null) return;
        _animator.Entered += OnStateEnter;
        if ((_animator.Entering ?? _animator.Current) is { } current) OnStateEnter(current);
    }

    void OnStateEnter(AnimatorState entered)
    {
        if (entered.Name == state) (_time, _sfxPlayed) = (0, false);
    }

    protected override void OnUpdate()
    {
        if (_sfxPlayed || _animator!.Current?.Name != state && _animator.Entering?.Name != state) return;
        _time += Clock.Delta;
        if (_time <= sfxTime) return;
        _sfxPlayed = true;
        SoundManager.PlayAnimStateSoundEffect(sfxName);
    }
}

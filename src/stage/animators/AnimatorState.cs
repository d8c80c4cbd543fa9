namespace Stage;

/// <summary>One of the things that an <see cref="Animator"/> can be busy with: how it moves what is below it, and what comes next.</summary>
[Authored]
public sealed class AnimatorState
{
    public string Name = "";
    public bool Loop;

    /// <summary>Seconds of one round; 0 takes as long as the longest of its motions.</summary>
    public float Length;

    /// <summary>1 plays as it was drawn.</summary>
    public float Speed = 1;

    /// <summary>What leads out of it.</summary>
    public List<AnimatorWay> Ways = [];

    /// <summary>The state that follows by itself; without it the last moment stays.</summary>
    public string Next = "";

    /// <summary>Seconds in which that one takes over.</summary>
    public float Mix;

    /// <summary>What it has in this list moves; everything else that the animator knows goes back to where it rests.</summary>
    public List<ObjectMotion> Motions = [];

    /// <summary>Played by the skeleton beside the animator; of the state's own name, unless said otherwise.</summary>
    public string Animation = "";

    public List<AnimatorCue> Cues = [];

    /// <summary>The name as a number.</summary>
    public int Hash => Animator.Hash(Name);

    /// <summary>How many rounds it has gone since it was entered: 0.5 is half of the first. Without any length it is always at its end.</summary>
    public float Progress => Duration > 0 ? (float)(Time / Duration) : 1;

    /// <summary>Seconds since it was entered, and how far <see cref="Cues"/> have been told.</summary>
    internal double Time, Told;

    /// <summary>Seconds of one round, all things considered.</summary>
    internal float Duration { get; private set; }

    internal bool AtEnd => !Loop && Time >= Duration;

    internal void Begin(float skeletonLength)
    {
        (Time, Told, Duration) = (0, -1, Length);
        if (Length > 0) return;
        Duration = skeletonLength;
        foreach (var motion in Motions) Duration = MathF.Max(Duration, motion.End);
        foreach (var cue in Cues) Duration = MathF.Max(Duration, cue.At);
    }

    /// <summary>Seconds into the round that runs now.</summary>
    internal float Moment => Loop && Duration > 0 ? (float)(Time % Duration) : (float)Math.Min(Time, Duration);
}

/// <summary>A moment that code is told of.</summary>
[Authored]
public sealed class AnimatorCue
{
    public float At;
    public string Name = "";

    /// <summary>How often it has come up in so many seconds.</summary>
    internal int Times(double time, float round) => time < At ? 0 : round > 0 ? (int)((time - At) / round) + 1 : 1;
}

namespace Stage;

/// <summary>An animation that runs, or waits to run, on a track.</summary>
public sealed class TrackEntry
{
    readonly Skeleton _skeleton;
    internal SkeletonAnimation Motion;

    internal TrackEntry(Skeleton skeleton, string animation, SkeletonAnimation motion, bool loop, int track)
    {
        (_skeleton, Motion) = (skeleton, motion);
        (Animation, Loop, Track) = (animation, loop, track);
    }

    /// <summary>Nobody outside holds it, so it can serve again.</summary>
    internal bool Unseen;

    /// <summary>As if it were new.</summary>
    internal TrackEntry Again(string animation, SkeletonAnimation motion, bool loop)
    {
        (Animation, Motion, Loop) = (animation, motion, loop);
        (Seconds, Told, Due, TimeScale, Mix) = (0, -1, 0, 1, null);
        (Next, Begun, Complete, Unseen) = (null, false, false, false);
        return this;
    }

    public string Animation { get; private set; }
    public int Track { get; }
    public bool Loop { get; set; }
    public float TimeScale { get; set; } = 1;
    public float Length => Motion.Length;

    /// <summary>Seconds since it began, all rounds together. Setting it leaps: events in between are left out.</summary>
    public float Time
    {
        get => (float)Seconds;
        set
        {
            Seconds = Told = value;
            Complete &= value >= Length;
            _skeleton.Repose();
        }
    }

    /// <summary>Has come to its end, at least once.</summary>
    public bool Complete { get; internal set; }

    /// <summary>What follows on the same track.</summary>
    public TrackEntry? Next { get; internal set; }

    /// <summary>Raised at the end of each round.</summary>
    public event Action<TrackEntry>? Completed;

    internal void TellCompleted() => Completed.Tell(this);

    internal double Seconds;

    /// <summary>Events up to this time have been raised; those at 0 are still to come as it begins.</summary>
    internal double Told = -1;

    /// <summary>When it begins, in the time of the entry before it; on an empty track, in seconds from now.</summary>
    internal double Due;

    internal bool Begun;

    /// <summary>Seconds in which it takes over, if it has its own idea of that.</summary>
    internal float? Mix;

    /// <summary>Goes round for ever. A mere pose has nothing to go round.</summary>
    internal bool Rounds => Loop && Length > 0;

    /// <summary>The moment of the animation that shows.</summary>
    internal float Position => Rounds ? (float)(Seconds - RoundStart) : Math.Clamp((float)Seconds, 0, Length);

    /// <summary>When the round that runs now began. A length is a float, so in doubles all this is exact.</summary>
    internal double RoundStart => Rounds ? Math.Floor(Seconds / Length) * Length : 0;
}

namespace Stage;

/// <summary>What plays, what follows, and who is told.</summary>
public sealed partial class Skeleton
{
    /// <summary>Seconds that one animation takes to pass into the next.</summary>
    public float DefaultMix;

    TrackEntry?[] _tracks = [];
    (int Track, float Time, float Length) _mix;

    /// <summary>Raised as an animation begins, and at the end of each of its rounds.</summary>
    public event Action<TrackEntry>? Started, Completed;

    /// <summary>Raised for the events named in an animation.</summary>
    public event Action<TrackEntry, string>? Signalled;

    /// <summary>Raised when an animation begins (true), and when one ends its round, gives way to another or is cleared (false).</summary>
    public event Action<bool>? TracksChanged;

    /// <summary>Takes everybody off <see cref="Completed"/>.</summary>
    public void ForgetCompletedListeners() => Completed = null;

    /// <summary>Some track loops, has not come to its end yet, or has something waiting.</summary>
    public bool Playing
    {
        get
        {
            Begun();
            foreach (var entry in _tracks)
                if (entry != null && (entry.Rounds || !entry.Complete || entry.Next != null)) return true;
            return false;
        }
    }

    /// <summary>Plays from the beginning, in place of all that runs or waits on the track.</summary>
    public TrackEntry? Play(string animation, bool loop = false, int track = 0)
    {
        if (NewEntry(animation, loop, track) is not { } entry) return null;
        Begin(entry);
        return entry;
    }

    /// <summary>The same on the first track for who doesn't need the entry, and so often that nothing should be allocated.</summary>
    public void Show(string animation, bool loop = false)
    {
        if (NewEntry(animation, loop, 0) is not { } entry) return;
        entry.Unseen = true;
        var old = _tracks[0];
        Begin(entry);
        // One that is being moved on is still needed there.
        if (old is { Unseen: true } && !_advances) _spare = old;
    }

    TrackEntry? _spare;
    bool _advances;

    /// <summary>
    /// Plays after what runs on the track has ended, or has ended its round. With a delay: this many seconds after that began,
    /// or as many before its end if negative.
    /// </summary>
    public TrackEntry? Queue(string animation, bool loop = false, float delay = 0, int track = 0)
    {
        if (NewEntry(animation, loop, track) is not { } entry) return null;
        if (_tracks[track] is not { } last)
        {
            if (delay > 0) (_tracks[track] = entry).Due = delay;
            else Begin(entry);
            return entry;
        }
        while (last.Next != null) last = last.Next;
        entry.Due = Math.Max(last.Seconds, delay > 0 ? delay : last.RoundStart + last.Length + delay);
        last.Next = entry;
        return entry;
    }

    /// <summary>What runs on the track, even when it has come to its end and only stands there.</summary>
    public TrackEntry? Current(int track = 0)
    {
        Begun();
        if (track >= _tracks.Length || _tracks[track] is not { } entry) return null;
        entry.Unseen = false;
        return entry;
    }

    /// <summary>Stops what runs and waits on the track. When nothing is left running, the skeleton stays as it stands.</summary>
    public void ClearTrack(int track = 0)
    {
        if (Current(track) == null) return;
        UpdatePose();
        Stop(track);
        Repose();
    }

    public void ClearTracks()
    {
        UpdatePose();
        for (var i = 0; i < _tracks.Length; i++) Stop(i);
    }

    void Stop(int track)
    {
        var entry = _tracks[track];
        _tracks[track] = null;
        if (entry is { Begun: true }) TellTracksChanged(false);
    }

    /// <summary>Passes into the setup pose within this time, in place of all that plays.</summary>
    public void Rest(float seconds)
    {
        for (var i = 0; i < _tracks.Length; i++)
            if (_tracks[i] != null) Begin(new(this, "", Nothing, false, i) { Mix = seconds });
    }

    static readonly SkeletonAnimation Nothing = new() { Length = 0 };

    void ForgetTracks()
    {
        Array.Clear(_tracks);
        _mix = default;
    }

    TrackEntry? NewEntry(string animation, bool loop, int track)
    {
        if (Begun() == null || !Data!.Animations.TryGetValue(animation, out var motion)) return null;
        if (track >= _tracks.Length) Array.Resize(ref _tracks, track + 1);
        if (track > 0 || _spare is not { } spare) return new(this, animation, motion, loop, track);
        _spare = null;
        return spare.Again(animation, motion, loop);
    }

    void Begin(TrackEntry entry)
    {
        var old = _tracks[entry.Track];
        if (old is { Begun: true }) Mix(entry);
        _tracks[entry.Track] = entry;
        entry.Begun = true;
        Repose();
        if (old is { Begun: true }) TellTracksChanged(false);
        TellTracksChanged(true);
        if (IsCurrent(entry)) Started.Tell(entry);
    }

    /// <summary>The old animation stands still while the new one takes over.</summary>
    void Mix(TrackEntry to)
    {
        var seconds = to.Mix ?? DefaultMix;
        if (seconds > 0)
        {
            UpdatePose();
            _pose!.Remember();
            _mix = (to.Track, 0, seconds);
        }
        else if (_mix.Track == to.Track) _mix = default;
    }

    bool IsCurrent(TrackEntry entry) => ReferenceEquals(_tracks[entry.Track], entry);

    /// <summary>Moves on by this many seconds, whatever the time scale. The new pose shows in this very step.</summary>
    public void Advance(float seconds)
    {
        if (Begun() == null) return;
        if (_mix.Time < _mix.Length)
        {
            _mix.Time += seconds;
            Repose();
        }
        var outer = _advances;
        _advances = true;
        for (var i = 0; i < _tracks.Length; i++)
            if (_tracks[i] is { } entry) Run(entry, seconds);
        _advances = outer;
    }

    void Run(TrackEntry entry, double seconds)
    {
        if (!entry.Begun)
        {
            entry.Due -= seconds;
            if (entry.Due > 0) return;
            seconds = -entry.Due;
            Begin(entry);
            if (!IsCurrent(entry)) return;
        }
        var to = entry.Seconds + seconds * entry.TimeScale;
        if (entry.Next is not { } next || to < next.Due)
        {
            MoveTo(entry, to);
            return;
        }
        MoveTo(entry, next.Due);
        if (!IsCurrent(entry)) return;
        Begin(next);
        if (IsCurrent(next)) Run(next, entry.TimeScale > 0 ? Math.Min((to - next.Due) / entry.TimeScale, seconds) : seconds);
    }

    /// <summary>Raises what lies on the way. A leap over several rounds tells of the last one only.</summary>
    void MoveTo(TrackEntry entry, double time)
    {
        if (time != entry.Seconds && (entry.Rounds || !entry.Complete)) Repose();
        entry.Seconds = time;
        var (from, length) = (entry.Told, entry.Length);
        entry.Told = time;
        if (entry.Complete && !entry.Rounds) return;

        var start = entry.RoundStart;
        var ends = entry.Rounds ? start > 0 && start > from : time >= length;
        if (ends)
        {
            Signal(entry, entry.Rounds ? from - (start - length) : from, length);
            if (!IsCurrent(entry)) return;
            entry.Complete = true;
            TellTracksChanged(false);
            entry.TellCompleted();
            Completed.Tell(entry);
            if (!entry.Rounds || !IsCurrent(entry) || entry.Next?.Due <= time) return;
            from = start - 1;
        }
        Signal(entry, from - start, time - start);
    }

    void Signal(TrackEntry entry, double after, double upTo)
    {
        foreach (var cue in entry.Motion.Cues)
            if (cue.Time > after && cue.Time <= upTo && IsCurrent(entry)) Signalled.Tell(entry, cue.Name);
    }

    void PoseTracks(Pose pose)
    {
        var runs = false;
        foreach (var entry in _tracks)
        {
            if (entry is not { Begun: true }) continue;
            if (!runs) pose.Rest();
            runs = true;
            pose.Apply(entry.Motion, entry.Position);
        }
        if (runs && _mix.Time < _mix.Length) pose.Blend(_mix.Time / _mix.Length);
    }
}

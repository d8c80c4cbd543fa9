namespace Stage;

/// <summary>
/// Plays clips from a scene object. One voice carries one clip that can be stopped, looped and turned down, and any number
/// of one-shots. How long a clip plays is told by the clock alone, so everything takes its time without a sound device, too.
/// </summary>
public sealed class Voice : Component
{
    Track? _track;
    double _start, _end;

    /// <summary>What <see cref="Play"/> plays. Another clip ends the one that is playing.</summary>
    [Authored]
    public Clip? Clip
    {
        get;
        set
        {
            if (field == value) return;
            Stop();
            field = value;
        }
    }

    [Authored]
    public bool Loop
    {
        get;
        set
        {
            if (field == value) return;
            // The round that is under way is played to its end.
            if (Playing) _end = value ? double.PositiveInfinity : _start + Math.Ceiling((Clock.UnscaledTime - _start) / Clip!.Length) * Clip.Length;
            field = value;
            _track?.Loop = value;
        }
    }

    [Authored]
    public float Volume
    {
        get;
        set
        {
            field = value;
            _track?.Volume = value;
        }
    } = 1;

    public bool Playing => Clock.UnscaledTime < _end;

    /// <summary>Plays the clip from its beginning.</summary>
    public void Play()
    {
        Stop();
        if (Clip == null || !Live) return;
        _start = Clock.UnscaledTime;
        _end = Loop ? double.PositiveInfinity : _start + Clip.Length;
        _track = Mixer.Start(Clip, Volume, Loop);
    }

    public void Stop()
    {
        // The device is a little behind the clock: a clip that is over there may sound to its end.
        if (Playing) _track!.Ending = true;
        (_track, _end) = (null, 0);
    }

    /// <summary>Plays a clip once, over whatever else sounds.</summary>
    public void PlayOnce(Clip clip, float volume = 1) => Mixer.Start(clip, volume * Volume, false);

    protected override void OnDisable() => Stop();
}

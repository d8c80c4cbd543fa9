namespace Stage;

/// <summary>One clip on its way through the mixer.</summary>
sealed class Track(Clip clip, float volume, bool loop)
{
    /// <summary>The volume follows what it is set to in about this many chunks, so that no change clicks.</summary>
    const float Slowness = 8;

    const float Inaudible = 0.0005f;

    readonly int[] _middle = new int[PackedSamples.GroupFrames], _side = new int[PackedSamples.GroupFrames];
    Predictor _forMiddle = new(), _forSide = new();
    readonly double _begun = Clock.UnscaledTime;
    byte[]? _data;
    int _frame;
    float _gain = volume;

    public volatile float Volume = volume;
    public volatile bool Loop = loop;

    /// <summary>It fades out at once, and is done then.</summary>
    public volatile bool Ending;

    public bool Done { get; private set; }

    /// <summary>Adds its next frames to what sounds.</summary>
    public void AddTo(Span<float> stereo)
    {
        // Without a sound device nobody has listened, and it may be over before it has begun.
        if (_data == null && (Ending || !Loop && Clock.UnscaledTime > _begun + clip.Length))
        {
            Done = true;
            return;
        }
        // A clip that is still being read begins late, but with its beginning.
        if ((_data ??= clip.Data) == null)
        {
            Done = clip.Damaged;
            return;
        }
        var goal = Ending ? 0 : Volume;
        var (gain, change) = (_gain, (goal - _gain) / Slowness / (stereo.Length / 2));
        for (var i = 0; i < stereo.Length && !Done; i += 2)
        {
            var at = _frame % PackedSamples.GroupFrames;
            if (at == 0) Unpack();
            gain += change;
            stereo[i] += gain * (_middle[at] + _side[at]);
            stereo[i + 1] += gain * (_middle[at] - _side[at]);
            if (++_frame == clip.Frames) Rewind();
        }
        _gain = gain;
        Done |= Ending && gain < Inaudible;
    }

    void Rewind()
    {
        _frame = 0;
        (_forMiddle, _forSide) = (new(), new());
        Done = !Loop;
    }

    void Unpack()
    {
        var group = _data.AsSpan(PackedSamples.HeadSize + _frame / PackedSamples.GroupFrames * PackedSamples.GroupSize * 2);
        PackedSamples.Unpack(group, ref _forMiddle, _middle);
        PackedSamples.Unpack(group[PackedSamples.GroupSize..], ref _forSide, _side);
    }
}

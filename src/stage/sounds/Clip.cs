namespace Stage;

/// <summary>A sound or a piece of music, as packed from its score: stereo, at the mixer's rate.</summary>
public sealed class Clip : Asset
{
    /// <summary>Long ones are forgotten when nobody plays them: they are large, and quickly read again.</summary>
    const float Long = 10;

    readonly Func<byte[]> _read;
    readonly object _reading = new();
    readonly WeakReference<byte[]> _data = new(null!);
    byte[]? _kept;
    Task? _task;

    /// <param name="frames">How many samples there are for each ear.</param>
    /// <param name="read">Gives them, as <see cref="PackedSamples"/> are laid out. Called on another thread, perhaps again and again.</param>
    public Clip(int frames, Func<byte[]> read)
    {
        if (frames <= 0) throw new InvalidDataException("The clip is empty.");
        (Frames, _read) = (frames, read);
    }

    public int Frames { get; }

    /// <summary>Seconds.</summary>
    public float Length => (float)Frames / Mixer.Rate;

    /// <summary>It could not be read and stays silent.</summary>
    internal bool Damaged { get; private set; }

    /// <summary>The packed samples, or none as long as they are being read.</summary>
    internal byte[]? Data
    {
        get
        {
            if (_data.TryGetTarget(out var data) || Damaged) return data;
            lock (_reading) _task ??= Task.Run(Read);
            return null;
        }
    }

    void Read()
    {
        try
        {
            var data = _read();
            PackedSamples.Check(data, Frames);
            if (Length < Long) _kept = data;
            _data.SetTarget(data);
        }
        catch (Exception e)
        {
            Log.Error($"Clip {Name} cannot be read", e);
            Damaged = true;
        }
        lock (_reading) _task = null;
    }
}

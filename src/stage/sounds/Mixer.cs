namespace Stage;

/// <summary>
/// Adds up all that sounds. Whoever has a sound device calls <see cref="Read"/> on a thread of its own; without one nobody does,
/// and nothing is even unpacked.
/// </summary>
public static class Mixer
{
    /// <summary>Frames in a second; each is a sample for the left and one for the right ear.</summary>
    public const int Rate = 48000;

    const int ChunkFrames = 64, MostTracks = 48;

    /// <summary>A pause fades in and out in this many chunks.</summary>
    const int PauseFade = 16;

    /// <summary>Set by the window while the player is busy with another one: all sounds stand still.</summary>
    public static bool Paused { get; set; }

    /// <summary>Raised for each clip that begins, also when nobody hears it.</summary>
    public static event Action<Clip>? Started;

    static readonly Lock Gate = new();
    static readonly Track?[] Tracks = new Track?[MostTracks];
    static readonly Limiter Limiter = new();
    static readonly float[] Chunk = new float[ChunkFrames * 2];
    static int _left, _awake = PauseFade;

    static Mixer() => Runner.Resetting += Clear;

    static void Clear()
    {
        (Started, Paused) = (null, false);
        lock (Gate)
        {
            Array.Clear(Tracks);
            Limiter.Reset();
            (_left, _awake) = (0, PauseFade);
        }
    }

    /// <summary>When too much sounds at once, the oldest one-shot makes room.</summary>
    internal static Track Start(Clip clip, float volume, bool loop)
    {
        Started.Tell(clip);
        var track = new Track(clip, volume, loop);
        lock (Gate)
        {
            var place = Array.FindIndex(Tracks, t => t is null or { Done: true });
            if (place < 0) place = Array.FindIndex(Tracks, t => t is { Ending: true } or { Loop: false });
            if (place < 0) return track;
            // Younger ones stand behind older ones.
            Array.Copy(Tracks, place + 1, Tracks, place, MostTracks - place - 1);
            Tracks[^1] = track;
        }
        return track;
    }

    /// <summary>Fills a buffer with the next samples, left and right in turn, between -1 and 1.</summary>
    public static void Read(Span<float> stereo)
    {
        // The lock is let go after each chunk: nobody who starts a sound waits long.
        while (stereo.Length > 0)
            lock (Gate)
            {
                if (_left == 0) MixChunk();
                var count = Math.Min(stereo.Length, _left);
                Chunk.AsSpan(Chunk.Length - _left, count).CopyTo(stereo);
                stereo = stereo[count..];
                _left -= count;
            }
    }

    static void MixChunk()
    {
        Array.Clear(Chunk);
        var awake = _awake;
        _awake = Math.Clamp(_awake + (Paused ? -1 : 1), 0, PauseFade);
        if (awake + _awake > 0) AddTracks();
        if (awake + _awake < 2 * PauseFade) Fade((float)awake / PauseFade, (float)_awake / PauseFade);
        Limiter.Pass(Chunk);
        _left = Chunk.Length;
    }

    static void AddTracks()
    {
        for (var i = 0; i < MostTracks; i++)
        {
            if (Tracks[i] is not { } track) continue;
            if (!track.Done) track.AddTo(Chunk);
            if (track.Done) Tracks[i] = null;
        }
    }

    static void Fade(float from, float to)
    {
        for (var i = 0; i < Chunk.Length; i++) Chunk[i] *= from + (to - from) * i / Chunk.Length;
    }
}

namespace Stage;

/// <summary>
/// Turns down what is too loud, gently and before it comes: the sound passes one chunk late, so the gain is already low when
/// a peak arrives. What comes out never exceeds the ceiling.
/// </summary>
sealed class Limiter
{
    const float FullScale = 32768, Ceiling = 0.97f;

    /// <summary>How much of what was taken away comes back with each chunk.</summary>
    const float Recovery = 0.01f;

    float[] _waiting = [];
    float _gain = 1, _waitingGain = 1;

    public void Reset() => (_waiting, _gain, _waitingGain) = ([], 1, 1);

    /// <summary>Takes a chunk in and gives the one before out, in its place.</summary>
    public void Pass(Span<float> chunk)
    {
        if (_waiting.Length != chunk.Length) _waiting = new float[chunk.Length];
        var peak = 0f;
        foreach (var sample in chunk) peak = Math.Max(peak, Math.Abs(sample));
        var allowed = Math.Min(1, Ceiling * FullScale / Math.Max(peak, 1));

        // Both ends of the way that the gain takes through the waiting chunk are low enough for it.
        var next = Math.Min(Math.Min(allowed, _waitingGain), _gain + (1 - _gain) * Recovery);
        var step = (next - _gain) / chunk.Length;
        for (var i = 0; i < chunk.Length; i++)
            (chunk[i], _waiting[i]) = (_waiting[i] * (_gain + step * i) / FullScale, chunk[i]);
        (_gain, _waitingGain) = (next, allowed);
    }
}

using System.Runtime;

namespace WqKit;

/// <summary>
/// While a large text is read or written, garbage is collected at once: a collection in the background would go on beside it nearly all
/// the time, and take half of its speed.
/// </summary>
readonly ref struct CollectAtOnce : IDisposable
{
    /// <summary>Characters. No table and no usual save is so long.</summary>
    const int Large = 1 << 20;

    readonly bool _began;

    public CollectAtOnce(int length)
    {
        // Somebody else may have begun it, and ends it.
        _began = length >= Large && GCSettings.LatencyMode == GCLatencyMode.Interactive;
        if (_began) GCSettings.LatencyMode = GCLatencyMode.Batch;
    }

    public void Dispose()
    {
        if (_began) GCSettings.LatencyMode = GCLatencyMode.Interactive;
    }
}

namespace Brisklume;

/// <summary>Keeps the keys that fly to one door apart, so that each is seen to open its own padlock.</summary>
public sealed class KeyFlights
{
    const float ELIMINATE_GAP_TIME = 0.2f;

    /// <summary>When each is there, the last one first.</summary>
    readonly List<double> _arrivals = [];

    /// <summary>A key sets out.</summary>
    /// <param name="flyTime">What its way would take.</param>
    /// <returns>What it has to take.</returns>
    public float CorrectFlyTime(float flyTime)
    {
        var now = Clock.Time;
        _arrivals.RemoveAll(arrival => arrival <= now);
        while (true)
        {
            var before = _arrivals.FindIndex(arrival => arrival - now <= flyTime);
            if (before >= 0) flyTime = 2 * flyTime - (float)(_arrivals[before] - now) + ELIMINATE_GAP_TIME;
            else if (_arrivals.Count > 0) flyTime = 2 * flyTime - (float)(_arrivals[^1] - now) - ELIMINATE_GAP_TIME;
            // It may have run into the next one.
            if (before > 0 && flyTime >= _arrivals[before - 1] - now) continue;

            _arrivals.Insert(before >= 0 ? before : _arrivals.Count, now + flyTime);
            return flyTime;
        }
    }
}

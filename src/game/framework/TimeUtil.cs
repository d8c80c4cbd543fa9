namespace WqKit;

/// <summary>Times as numbers are seconds since the first moment of 1970, UTC.</summary>
public static class TimeUtil
{
    public static readonly DateTime UTC_BASE = DateTime.UnixEpoch;

    public static double GetUTCTimestamp() => (Clock.UtcNow - UTC_BASE).TotalSeconds;

    /// <summary>A time that doesn't say its zone counts as local.</summary>
    public static double GetUTCTimestamp(DateTime time) => (time.ToUniversalTime() - UTC_BASE).TotalSeconds;

    /// <summary>Now in whole seconds or milliseconds, to the nearest.</summary>
    public static long GetUTCTimestamp(bool second)
    {
        var now = Clock.UtcNow - UTC_BASE;
        return (long)Math.Round(second ? now.TotalSeconds : now.TotalMilliseconds);
    }

    public static DateTime FromUTCTimestamp(double seconds) => UTC_BASE.AddMilliseconds(Math.Round(seconds * 1000));

    public static DateTime GetDayStart(DateTime time) => time.Date;

    public static DateTime GetDayEnd(DateTime time) => time.Date.AddSeconds(86399);

    /// <summary>Whether it is the last second of a day.</summary>
    public static bool IsDayEnd(DateTime time) => time is { Hour: 23, Minute: 59, Second: 59 };

    /// <summary>Whole hours that the local clock is ahead of UTC.</summary>
    public static int GetLocalTimeZone() => Clock.Now.Offset.Hours;

    public static int GetLocalTimeZoneSeconds() => GetLocalTimeZone() * 3600;

    /// <summary>A stored time, but never later than now.</summary>
    public static long GetFixUTCTimestamp(long checkTime, bool second) => Math.Min(checkTime, GetUTCTimestamp(second));
}

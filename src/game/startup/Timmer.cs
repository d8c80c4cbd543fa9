using WqKit;

namespace Brisklume;

/// <summary>A running time stamp for cool-downs. It goes by the frames, and by the device's clock again after every pause.</summary>
public sealed class Timmer : Component
{
    const float GET_SERVER_TIME_INTERNAL = 30;

    public static Timmer? instance { get; private set; }

    /// <summary>UTC seconds, with fractions.</summary>
    public static double localTimeStamp { get; private set; }

    /// <summary>What the local clock shows, as seconds since its first moment of 1970.</summary>
    public static double localTimeStampLocal => localTimeStamp + Clock.Now.Offset.TotalSeconds;

    /// <summary>Seconds that the game has run in the foreground.</summary>
    public static float gameForegroundTime { get; private set; }

    float _fetchDelay, _realtimeSeconds = -1;
    double _realTimeBeginPoint = -1;
    bool _afterPause;

    static Timmer() => ReadClock();

    protected override void OnCreate()
    {
        if (instance.Alive() != null)
        {
            Object.Destroy();
            return;
        }
        instance = this;
        gameForegroundTime = 0;
        ReadClock();
        Object.Keep();
    }

    static void ReadClock() => localTimeStamp = TimeUtil.GetUTCTimestamp();

    protected override void OnUpdate()
    {
        if (!ReferenceEquals(instance, this)) return;
        if (_afterPause) ReadClock();
        else localTimeStamp += Clock.UnscaledDelta;
        _afterPause = false;
        gameForegroundTime += Clock.Delta;
        if (_realtimeSeconds > 0) _realtimeSeconds += Clock.Delta;
        _fetchDelay -= Clock.Delta;
        if (_fetchDelay <= 0) _fetchDelay = GET_SERVER_TIME_INTERNAL;
    }

    protected override void OnPause(bool paused)
    {
        (_afterPause, _fetchDelay) = (true, 0);
        if (!paused) ReadClock();
    }

    /// <summary>Asks the general server for its time.</summary>
    public void GetServerTime() => GameServerHelper.Instance.Alive()?.GetRealTime(answer =>
    {
        if (answer.Succeeded && int.TryParse(answer.Text, System.Globalization.NumberStyles.Integer, System.Globalization.CultureInfo.InvariantCulture, out var seconds))
            (_realtimeSeconds, _realTimeBeginPoint, _fetchDelay) = (seconds, Clock.RealTime, float.MaxValue);
        else (_realtimeSeconds, _realTimeBeginPoint, _fetchDelay) = (-1, -1, GET_SERVER_TIME_INTERNAL);
    });
}

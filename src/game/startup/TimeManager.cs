using WqKit;

namespace Brisklume;

/// <summary>The game's day, which turns at three in the morning, local time.</summary>
public sealed class TimeManager : Singleton<TimeManager>
{
    public const string LocalCrossDayEvent = "TimeManagerLocalCrossDayEvent";
    public static int HourOfCossDay = 3;

    const float checkInterval = 5;

    float _sinceCheck;
    long _lastCheck;

    /// <summary>Whether the game server can be reached. Only tests set it: the game is played offline.</summary>
    public bool IsConnectActive { get; set; }

    /// <summary>In UTC seconds. There is no server that would tell its own time, so the computer's clock stands in for it.</summary>
    public long ServerTime => TimeUtil.GetUTCTimestamp(true);
    public DateTime ServerDateTime => ToLocal(ServerTime);

    public void Init() { }
    public void UpdateInfo() { }

    protected override void OnCreate() => _lastCheck = TimeUtil.GetUTCTimestamp(true);

    protected override void OnUpdate()
    {
        _sinceCheck += MathF.Max(Clock.UnscaledDelta, 0);
        if (_sinceCheck <= checkInterval) return;
        var turned = IsCrossDayLocal(_lastCheck, false);
        _sinceCheck = 0;
        _lastCheck = TimeUtil.GetUTCTimestamp(true);
        if (turned) EventManager.ExecuteEvent(LocalCrossDayEvent);
    }

    /// <summary>Whether the day has turned since; with <paramref name="backCrossing"/> also when the clock was set back over the turn.</summary>
    public bool IsCrossDayLocal(long since, bool backCrossing) => IsCrossDay(TimeUtil.GetUTCTimestamp(true), since, backCrossing);

    public bool IsCrossDayServer(long since, bool backCrossing) => IsCrossDay(ServerTime, since, backCrossing);

    public static bool IsCrossDay(long current, long last, bool backCrossing) => IsCrossDay(current, last, HourOfCossDay, backCrossing);
    public static bool IsCrossDay(long current, long last, int hour, bool backCrossing) => IsCrossDay(ToLocal(current), ToLocal(last), hour, backCrossing);
    public static bool IsCrossDay(DateTime current, DateTime last, bool backCrossing) => IsCrossDay(current, last, HourOfCossDay, backCrossing);

    public static bool IsCrossDay(DateTime current, DateTime last, int hour, bool backCrossing)
    {
        var (now, then) = (DayNumber(current, hour), DayNumber(last, hour));
        return backCrossing ? now != then : now > then;
    }

    static int DayNumber(DateTime local, int hour) => DateOnly.FromDateTime(local).DayNumber + (local.Hour >= hour ? 1 : 0);

    static DateTime ToLocal(long utcSeconds) => Clock.ToLocal(TimeUtil.FromUTCTimestamp(utcSeconds));
}

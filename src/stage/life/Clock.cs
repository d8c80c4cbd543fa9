namespace Stage;

/// <summary>All time comes from here. The <see cref="Runner"/> turns it, a step at a time; tests may set every part of it.</summary>
public static class Clock
{
    /// <summary>The stage advances in steps of this length, however often the window draws.</summary>
    public const float Step = 1f / 60;

    /// <summary>How fast game time runs: 1 is real speed, 0 stands still.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>So many steps pass in a window for each that is due: all runs faster, and yet comes out exactly as it would otherwise.</summary>
    public static int StepsAtOnce { get; set; } = 1;

    /// <summary>Seconds of game time in this step; 0 while <see cref="Scale"/> is.</summary>
    public static float Delta { get; private set; }

    /// <summary>Seconds in this step, whatever the scale.</summary>
    public static float UnscaledDelta { get; private set; }

    /// <summary>Seconds of game time since the start.</summary>
    public static double Time { get; private set; }

    /// <summary>Seconds of unscaled time since the start; stands still while the game is paused.</summary>
    public static double UnscaledTime { get; private set; }

    /// <summary>Seconds since the start that also pass within a step and while paused. Without a window: the unscaled time.</summary>
    public static double RealTime => RealSource?.Invoke() ?? UnscaledTime;

    /// <summary>Game time since the active scene was loaded.</summary>
    public static double SceneTime => Time - _sceneStart;

    /// <summary>Steps since the start.</summary>
    public static long Frame { get; private set; }

    /// <summary>The wall clock. A test's own clock usually is <c>start + UnscaledTime</c>.</summary>
    public static Func<DateTimeOffset> Wall { get; set; } = () => DateTimeOffset.Now;

    /// <summary>How far the player's time is ahead of it: makers go to the days that they want to see.</summary>
    public static TimeSpan Shift { get; set; }

    /// <summary>The player's time.</summary>
    public static DateTimeOffset Now => Wall() + Shift;
    public static DateTime UtcNow => Now.UtcDateTime;

    /// <summary>When the player's clocks are put forward and back.</summary>
    public static TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Local;

    /// <summary>What the wall clock showed, or will show, at another moment: it may be summer time then, but not now.</summary>
    public static DateTime ToLocal(DateTime utc)
    {
        var offset = Now.Offset + Zone.GetUtcOffset(utc) - Zone.GetUtcOffset(UtcNow);
        return DateTime.SpecifyKind(utc + offset, DateTimeKind.Unspecified);
    }

    /// <summary>Set by the window to its own stopwatch.</summary>
    public static Func<double>? RealSource { get; set; }

    static double _sceneStart;

    internal static void Advance()
    {
        Frame++;
        UnscaledDelta = Step;
        Delta = Step * Scale;
        UnscaledTime += UnscaledDelta;
        Time += Delta;
    }

    internal static void SceneLoaded() => _sceneStart = Time;

    /// <summary>The wall clock goes on.</summary>
    internal static void Reset()
    {
        (Scale, StepsAtOnce, Delta, UnscaledDelta, Time, UnscaledTime, Frame, _sceneStart) = (1, 1, 0, 0, 0, 0, 0, 0);
        (Zone, Shift) = (TimeZoneInfo.Local, TimeSpan.Zero);
        RealSource = null;
    }
}

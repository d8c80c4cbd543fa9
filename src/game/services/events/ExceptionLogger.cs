using System.Collections.Concurrent;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Brisklume;

/// <summary>Writes down what went wrong in this run, for a player who wants to tell the makers of it. Each kind of failure is an event, too.</summary>
public sealed partial class ExceptionLogger : Component
{
    /// <summary>A failure in each frame would tell nothing new.</summary>
    const int MostLines = 500;

    readonly Lock _lock = new();
    readonly LineFile _file = new("/exceptionLog.txt");
    int _lines;

    readonly ConcurrentQueue<(string Message, string Trace)> _failures = new();
    readonly HashSet<string> _told = [];

    protected override void OnCreate() => _file.Begin();
    protected override void OnEnable() => Log.Written += HandleLog;
    protected override void OnDisable() => Log.Written -= HandleLog;

    /// <summary>Called on any thread.</summary>
    void HandleLog(LogLevel level, string message, string trace)
    {
        if (level != LogLevel.Error) return;
        lock (_lock)
        {
            if (_lines++ >= MostLines) return;
            _file.Write(string.Create(CultureInfo.CurrentCulture, $"Logged at: {Clock.Now.DateTime:G} - Log Desc: {message} -Trace: {trace} - Type: {TypeOf(trace)}\n"));
        }
        _failures.Enqueue((message, trace));
    }

    static string TypeOf(string trace) => trace == "" ? "Error" : "Exception";

    protected override void OnUpdate() => TellFailures();
    protected override void OnQuit() => TellFailures();

    void TellFailures()
    {
        while (_failures.TryDequeue(out var failure))
        {
            var place = Place().Match(failure.Trace);
            if (!_told.Add(place.Success ? place.Value : failure.Message)) continue;
            if (failure.Trace == "") Tracker.Track("techLog", failure.Message);
            else Tracker.Track("crash_report", TypeOf(failure.Trace), place.Groups["class"].Value, place.Groups["method"].Value, failure.Message);
        }
    }

    /// <summary>The first line of a trace, whatever language the system speaks.</summary>
    [GeneratedRegex(@"^\s*\S+ (?<class>[^(]+)\.(?<method>[^.(]+)\(")]
    private static partial Regex Place();
}

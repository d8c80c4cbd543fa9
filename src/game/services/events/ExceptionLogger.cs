using System.Globalization;

namespace Brisklume;

/// <summary>Writes down what went wrong in this run, for a player who wants to tell the makers of it.</summary>
public sealed class ExceptionLogger : Component
{
    /// <summary>A failure in each frame would tell nothing new.</summary>
    const int MostLines = 500;

    readonly Lock _lock = new();
    readonly LineFile _file = new("exceptionLog.txt");
    int _lines;

    protected override void OnCreate() => _file.Begin();
    protected override void OnEnable() => Log.Written += HandleLog;
    protected override void OnDisable() => Log.Written -= HandleLog;

    /// <summary>Called on any thread.</summary>
    void HandleLog(LogLevel level, string message, string trace)
    {
        if (level != LogLevel.Error) return;
        lock (_lock)
            if (_lines++ < MostLines)
                _file.Write(string.Create(CultureInfo.CurrentCulture, $"Logged at: {Clock.Now.DateTime:G} - Log Desc: {message} -Trace: {trace} - Type: {(trace == "" ? "Error" : "Exception")}\n"));
    }
}

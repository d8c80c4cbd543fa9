using System.Collections.Concurrent;

namespace Brisklume;

/// <summary>Shows a maker each failure in the moment in which it is logged, and for a while what else is wrong.</summary>
public sealed class VexaPerformanceHelper : Component
{
    readonly ConcurrentQueue<(string Message, string Trace)> _errors = new();
    string _lastFailure = "";

    protected override void OnEnable() => Log.Written += Listen;
    protected override void OnDisable() => Log.Written -= Listen;

    /// <summary>Called on any thread.</summary>
    void Listen(LogLevel level, string message, string trace)
    {
        if (level == LogLevel.Error && message != "") _errors.Enqueue((message, trace));
    }

    protected override void OnUpdate()
    {
        while (_errors.TryDequeue(out var error))
            if (error.Trace == "") Cheat.Current?.ShowNote(error.Message);
            else if ($"{error.Message}\n{error.Trace}" is var failure && failure != _lastFailure) ErrorBox.ShowError(_lastFailure = failure);
    }
}

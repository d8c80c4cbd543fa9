namespace Brisklume;

/// <summary>Shows a maker each failure in the moment in which it is logged.</summary>
public sealed class VexaPerformanceHelper : Component
{
    string? _failure;
    string _lastFailure = "";

    protected override void OnEnable() => Log.Written += Listen;
    protected override void OnDisable() => Log.Written -= Listen;

    /// <summary>Called on any thread.</summary>
    void Listen(LogLevel level, string message, string trace)
    {
        if (level == LogLevel.Error && message != "" && trace != "") Volatile.Write(ref _failure, $"{message}\n{trace}");
    }

    protected override void OnUpdate()
    {
        if (_failure == null || Interlocked.Exchange(ref _failure, null) is not { } failure || failure == _lastFailure) return;
        _lastFailure = failure;
        ErrorBox.ShowError(failure);
    }
}

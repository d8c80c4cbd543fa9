namespace WqKit;

/// <summary>The game's log, in three levels.</summary>
public static class WqDebug
{
    public static void Log(object? message) => Stage.Log.Info(message?.ToString() ?? "");
    public static void LogWarning(object? message) => Stage.Log.Warn(message?.ToString() ?? "");
    public static void LogError(object? message) => Stage.Log.Error(message?.ToString() ?? "");
}

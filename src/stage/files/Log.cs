namespace Stage;

public enum LogLevel { Info, Warning, Error }

/// <summary>The one log. Whoever runs the stage decides where its lines go by listening to <see cref="Written"/>.</summary>
public static class Log
{
    /// <summary>Level, message and, for failures, the stack trace. May be raised on any thread.</summary>
    public static event Action<LogLevel, string, string>? Written;

    public static void Info(string message) => Written?.Invoke(LogLevel.Info, message, "");
    public static void Warn(string message) => Written?.Invoke(LogLevel.Warning, message, "");
    public static void Error(string message) => Written?.Invoke(LogLevel.Error, message, "");

    /// <summary>For a failure that stays local: says what was going on, and with which exception it ended.</summary>
    public static void Error(string doing, Exception failure) =>
        Written?.Invoke(LogLevel.Error, $"{doing}: {failure.GetType().Name}: {failure.Message}", failure.StackTrace ?? "");
}

namespace Stage;

/// <summary>A detail only says that all goes as it should.</summary>
public enum LogLevel { Detail, Info, Warning, Error }

/// <summary>The one log. Whoever runs the stage decides where its lines go by listening to <see cref="Written"/>.</summary>
public static class Log
{
    /// <summary>Level, message and, for failures, the stack trace. May be raised on any thread.</summary>
    public static event Action<LogLevel, string, string>? Written;

    public static void Detail(string message) => Write(LogLevel.Detail, message);
    public static void Info(string message) => Write(LogLevel.Info, message);
    public static void Warn(string message) => Write(LogLevel.Warning, message);
    public static void Error(string message) => Write(LogLevel.Error, message);

    /// <summary>For a failure that stays local: says what was going on, and with which exception it ended.</summary>
    public static void Error(string doing, Exception failure) =>
        Write(LogLevel.Error, $"{doing}: {failure.GetType().Name}: {failure.Message}", failure.StackTrace ?? "");

    static void Write(LogLevel level, string message, string trace = "")
    {
        foreach (var listener in Delegate.EnumerateInvocationList(Written))
            try { listener(level, message, trace); }
            catch (Exception e) { Complain(e); }
    }

    /// <summary>Whoever logs a failure must not meet another one: the terminal may be gone, too.</summary>
    static void Complain(Exception e)
    {
        try { Console.Error.WriteLine($"The log cannot be written: {e.Message}"); }
        catch (IOException) { }
    }
}

/*
 * Turns what callers hand over into one string and passes it to Stage.Log as Detail, Warn or
 * Error. Plain overloads use ToString, with null giving an empty text; the others go through
 * Format, ColorMessage or both. Nothing is stored or filtered by level here.
 */
using System.Globalization;

namespace WqKit;

/// <summary>The game's log: three levels, plain or formatted, with or without a colour.</summary>
public static class WqDebug
{
    public static void Log(object? message) => Stage.Log.Detail(message?.ToString() ?? "");
    public static void Log(Color color, string message) => Stage.Log.Detail(ColorMessage(color, message));
    public static void LogFormat(string format, params object?[] args) => Stage.Log.Detail(Format(format, args));
    public static void LogFormat(Color color, string format, params object?[] args) => Stage.Log.Detail(ColorMessage(color, format, args));

    public static void LogWarning(object? message) => Stage.Log.Warn(message?.ToString() ?? "");
    public static void LogWarning(Color color, string message) => Stage.Log.Warn(ColorMessage(color, message));
    public static void LogWarningFormat(string format, params object?[] args) => Stage.Log.Warn(Format(format, args));
    public static void LogWarningFormat(Color color, string format, params object?[] args) => Stage.Log.Warn(ColorMessage(color, format, args));

    public static void LogError(object? message) => Stage.Log.Error(message?.ToString() ?? "");
    public static void LogError(Color color, string message) => Stage.Log.Error(ColorMessage(color, message));
    public static void LogErrorFormat(string format, params object?[] args) => Stage.Log.Error(Format(format, args));
    public static void LogErrorFormat(Color color, string format, params object?[] args) => Stage.Log.Error(ColorMessage(color, format, args));

    /// <summary>
    /// The alpha is dropped: red 1, green 0.5 and blue 0 give FF7F00, since 127.5 is cut to 127.
    /// </summary>
    public static string ColorMessage(Color color, object? message) => $"<color=#{Byte(color.R):X2}{Byte(color.G):X2}{Byte(color.B):X2}>{message}</color>";
    /// <summary>
    /// The cast picks the overload above; a bare string would match this one again, which would
    /// then call itself without end.
    /// </summary>
    public static string ColorMessage(Color color, string format, params object?[] args) => ColorMessage(color, (object)Format(format, args));

    /// <summary>
    /// The invariant culture writes 1.5 with a point even where the local custom is a comma.
    /// </summary>
    static string Format(string format, object?[] args) => string.Format(CultureInfo.InvariantCulture, format, args);

    /// <summary>Cut off towards zero; what lies outside 0 to 1 wraps around.</summary>
    static byte Byte(float channel) => unchecked((byte)(int)(channel * 255));
}

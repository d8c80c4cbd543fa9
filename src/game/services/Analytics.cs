using System.Globalization;

namespace Brisklume;

/// <summary>Where the game tells what happens in it. On a desktop nobody counts that, but it is kept among the events of this installation.</summary>
public static class Analytics
{
    public static void LogEvent(string name, params (string Name, object Value)[] parameters) => Tracker.Track(name, [.. parameters.Select(static p => string.Create(CultureInfo.InvariantCulture, $"{p.Name}={p.Value}"))]);
}

namespace Brisklume;

/// <summary>Where the game tells what happens in it. On a desktop nobody listens but the log.</summary>
[Unbuilt("the service that counts events")]
public static class Analytics
{
    public static void LogEvent(string name, params (string Name, object Value)[] parameters) =>
        Log.Info($"Event {name} {string.Join(", ", parameters.Select(static p => $"{p.Name}={p.Value}"))}");
}

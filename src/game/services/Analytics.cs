using System.Globalization;
using System.Net.NetworkInformation;

namespace Brisklume;

/// <summary>Where the game tells what happens in it. On a desktop nobody listens but the log.</summary>
[Unbuilt("the service that counts events")]
public static class Analytics
{
    public static string AppVersion { get; } = typeof(Analytics).Assembly.GetName().Version?.ToString(3) ?? "";
    public static bool NetworkReachable => NetworkInterface.GetIsNetworkAvailable();
    public static string Region => RegionInfo.CurrentRegion.EnglishName;

    public static void LogEvent(string name, params (string Name, object Value)[] parameters) =>
        Log.Info($"Event {name} {string.Join(", ", parameters.Select(static p => $"{p.Name}={p.Value}"))}");
}

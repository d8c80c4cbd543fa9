using System.Globalization;

namespace Brisklume;

/// <summary>The same meter with a text of its own. It announces nothing.</summary>
public sealed class FPSCounter : FPSHelper
{
    public Text _fps;

    protected override void OnLateUpdate() =>
        _fps.Content = string.Create(CultureInfo.InvariantCulture, $"Avg: {CacheAverageFPS:f2}    Max: {CacheMaxFPS:f2}   Min: {CacheMinFPS:f2}");

    protected override void Announce(string eventType) { }
}

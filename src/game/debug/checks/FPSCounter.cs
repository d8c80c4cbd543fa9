/*
 * Copies the meter's cached rates into one label at each late update, and measures nothing itself.
 */
using System.Globalization;

namespace Brisklume;

/// <summary>Shows the frame rate of the last second.</summary>
public sealed class FPSCounter : Component
{
    public Text _fps;

    protected override void OnLateUpdate()
    {
        // While there is no meter, the label keeps its last text.
        if (FPSHelper.Instance is { } meter)
            _fps.Content = string.Create(CultureInfo.InvariantCulture, $"Avg: {meter.CacheAverageFPS:f2}    Max: {meter.CacheMaxFPS:f2}   Min: {meter.CacheMinFPS:f2}");
    }
}

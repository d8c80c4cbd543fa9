/*
 * Writes the requested banner visibility to the debug log and shows nothing.
 */
using WqKit;

namespace Brisklume;

[Unbuilt("advertisements")]
public static class GoogleMobileAdsScript
{
    public static void VisbileBanner(bool visible) => WqDebug.Log("VisbileBanner " + visible);
}

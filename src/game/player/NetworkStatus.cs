using WqKit;

namespace Brisklume;

public enum NetworkStatusConnectType { Wifi = 1, CarrierData = 2, Unknow = 9 }

[Unbuilt("the connection type, refreshed from the device")]
public sealed class NetworkStatus : Singleton<NetworkStatus>
{
    public const string ConnectivityChange = "NetworkStatusConnectivityChange";
    public const string ConnectTypeChange = "NetworkStatusConnectTypeChange";

    public static bool IsConnectivity => TimeManager.Instance?.IsConnectActive ?? false;
    public static NetworkStatusConnectType ConnectType => NetworkStatusConnectType.Unknow;
}

using WqKit;

namespace Brisklume;

public enum NetworkStatusConnectType { Wifi = 1, CarrierData = 2, Unknow = 9 }

/// <summary>Whether the game is online, and how.</summary>
public sealed class NetworkStatus : Singleton<NetworkStatus>
{
    public const string ConnectivityChange = "NetworkStatusConnectivityChange";
    public const string ConnectTypeChange = "NetworkStatusConnectTypeChange";

    NetworkStatusConnectType _currNetConnType = NetworkStatusConnectType.Unknow;

    /// <summary>Whether the game server can be reached.</summary>
    public static bool IsConnectivity => TimeManager.Instance?.IsConnectActive ?? false;

    /// <summary>The same, asked by somebody who needs the server now: the player is told when there is none.</summary>
    public static bool IsConnectivityWithFailedNotice
    {
        get
        {
            if (!IsConnectivity) PopupPanelManager.Current?.ShowNetworkDisconnectivityBox();
            return IsConnectivity;
        }
    }

    public static NetworkStatusConnectType ConnectType => Instance?._currNetConnType ?? NetworkStatusConnectType.Unknow;

    /// <summary>Asks the device, which can't tell one network from another.</summary>
    public void UpdateConnectType()
    {
        var type = Device.HasNetwork ? NetworkStatusConnectType.Wifi : NetworkStatusConnectType.Unknow;
        if (type == _currNetConnType) return;
        _currNetConnType = type;
        EventManager.ExecuteEvent(ConnectTypeChange);
    }
}

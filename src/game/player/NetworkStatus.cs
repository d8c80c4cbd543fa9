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

    /// <summary>Whether neighbours can be asked for something: the game server is there, or who answers in its place.</summary>
    public static bool HasNeighbours => IsConnectivity || GameServerHelper.Instance.Alive()?.Sender is LocalGameServer;

    /// <summary>The same, asked by somebody who needs them now: the player is told when nobody is there.</summary>
    public static bool IsConnectivityWithFailedNotice
    {
        get
        {
            if (!HasNeighbours) PopupPanelManager.Current?.ShowNetworkDisconnectivityBox();
            return HasNeighbours;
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

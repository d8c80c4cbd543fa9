namespace WqKit;

public enum DeviceIDType { VexaID, IDFA, IDFV, AAID, AID }

public readonly record struct DeviceID(DeviceIDType type, string id);

/// <summary>What phones tell about themselves. A desktop has no advertising ids, no battery to watch and no settings page to open.</summary>
public static class NativeUtil
{
    /// <summary>The type's digit with the id behind it; "0" without one.</summary>
    public static string GetDeviceIdentifierRaw() =>
        GetGoogleAdvertisingId() is { Length: > 0 } advertising ? "3" + advertising : GetAndroidID() is { Length: > 0 } android ? "4" + android : "0";

    public static DeviceID GetDeviceIdentifier()
    {
        var raw = GetDeviceIdentifierRaw();
        return raw.Length > 1 ? new((DeviceIDType)(raw[0] - '0'), raw[1..]) : new(DeviceIDType.VexaID, Device.Id);
    }

    public static string? GetGoogleAdvertisingId() => null;
    public static string? GetAndroidID() => null;
    public static string? GetIMEI() => null;

    /// <summary>Bytes that are free where the game keeps its files.</summary>
    public static long GetFreeDiskSpace()
    {
        Logged(nameof(GetFreeDiskSpace));
        try { return new DriveInfo(Folders.Data).AvailableFreeSpace; }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Stage.Log.Error("Asking for the free disk space", e);
            return 0;
        }
    }

    public static int GetSystemVersion() => Logged<int>(nameof(GetSystemVersion));
    public static int GetBatteryQuantity() => Logged<int>(nameof(GetBatteryQuantity));
    public static bool GetIsCharging() => Logged<bool>(nameof(GetIsCharging));
    public static string? GetSimOperatorName() => Logged<string>(nameof(GetSimOperatorName));
    public static void GotoSetting() { }

    static void Logged(string query) => WqDebug.Log("Android  " + query);

    static T? Logged<T>(string query)
    {
        Logged(query);
        return default;
    }
}

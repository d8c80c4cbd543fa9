/*
 * Builds the buttons for game speed, saved data, server choice, downloads and hidden objects.
 * Presses whose change needs a new start store or delete first and call for the end of the game
 * last, so that nothing is left half done when it quits. The file server belongs to the open panel
 * and is made at its first use; the address for the game server is a static value that other code
 * reads.
 */
using WqKit;
using WqKit.Net;

namespace Brisklume;

// The device, the save, the servers and the tools themselves.
public sealed partial class CheatPanel
{
    /// <summary>Takes the place of the game server's address for this run; empty for none.</summary>
    public static string diyGameServerURL { get; set; } = "";

    /// <summary>
    /// SPEED_DOWN takes 1 off while the scale is above 2 and halves it from there on: 4, 3, 2, 1.
    /// </summary>
    static CheatLabel[] SystemLabels =>
    [
        new("SPEED_UP", CheatPages.All, static _ => Clock.Scale++),
        new("SPEED_DOWN", CheatPages.All, static _ => Clock.Scale = Clock.Scale > 2 ? Clock.Scale - 1 : Clock.Scale / 2),
        new("Set Group ID", CheatPages.All, static text => SetGroupId(NumberOrZero(text))),
        new("Sync User Data", CheatPages.All, static _ => Game.MarkUserDataSyncIsDirty()),
        new("Simple HTTP Server", CheatPages.All, static _ => ServeFiles()),
        new("Change Cheat View Active", CheatPages.All, static _ => Cheat.Current?.ShowView = !Cheat.Current.ShowView),
        new("Change Cheat Info Active", CheatPages.All, static _ => Cheat.Current?.ChangeInfoActive()),
        new("FPS Counter", CheatPages.All, static _ =>
        {
            if (Cheat.Current is not { counter: var counter }) return "the overlay isn't there";
            // The state is read back after the switch, so the answer tells what the counter really
            // is now.
            counter.SetActive(!counter.ActiveSelf);
            return OnOrOff(counter.ActiveSelf);
        }),
        new("Set Editor Version", CheatPages.All, Number(static version => GameConfig.CONF_DATA_VERSION = version)),
        new("设置可见", CheatPages.All, static path => SetShown(path, true)),
        new("设置不可见", CheatPages.All, static path => SetShown(path, false)),
        new("Close Cheat", CheatPages.Launch, static _ => WqCheat.instance.Alive()?.DeleteLocalDataFile() == true ? null : "there is no answer to take away"),
        new("Change Server", CheatPages.Launch, static _ =>
        {
            // The flag is turned and the loaded friends are dropped before the game quits, so none
            // of them is carried over to the other server.
            GameConfig.useCheatServer = !GameConfig.useCheatServer;
            User.ClearFriendModels();
            Game.QuitGameWithAlert(PopupPanelType.Alert_ServerUrlChanged, "Change Server Url");
        }),
        new("Use Diy Game Server", CheatPages.Launch, static url => { diyGameServerURL = url; }),
        new("Delete Downloaded Assets", CheatPages.Launch, static _ => DeleteDownloads()),
        new("Reset Local User Data", CheatPages.Launch, static _ =>
        {
            // The eggs and ducks on the map have resets of their own, apart from the user data;
            // leave one out and its state would outlive the player it belongs to.
            MapEggManager.Reset();
            FindDucksActivityMapDucksManager.Reset();
            User.Reset();
            Game.QuitGameWithAlert(PopupPanelType.Alert_ResetUserData, "Reset User Data Only Local");
        }),
        new("Fake User Choose", CheatPages.Launch | CheatPages.Map, static _ =>
            UserSyncChooseBox.UpdateCacheServerJS(WqJSON.Deserialize(WqJSON.Serialize(User.SerializeToJson(UserDataSerializeType.ServerFull), false), true))),
        new("Console Id", CheatPages.Launch, static _ =>
            $"DeviceIdentifier {NativeUtil.GetDeviceIdentifierRaw()}  UniqueId {Device.Id}  IMEI {NativeUtil.GetIMEI()}  AndroidId {NativeUtil.GetAndroidID()}  AdvertisingId {NativeUtil.GetGoogleAdvertisingId()}"),
        new("Unload AB", CheatPages.Map | CheatPages.Level, static bundle => AssetBundleManager.Instance!.UnloadBundle(bundle, true) ? null : "no such bundle is loaded"),
    ];

    /// <summary>
    /// Null until ServeFiles is first used; later presses on the same panel take the same server.
    /// </summary>
    SimpleHTTPServer? _server;

    /// <summary>Shows the data folder to a browser while the panel is open: on this machine alone, unless a setting names another address or "+" for all.</summary>
    static string? ServeFiles()
    {
        if (Panel is not { } panel) return "the panel isn't open";
        // Read at each press, so a changed setting counts from the next one on.
        var host = Prefs.Get("DebugServerHost", "127.0.0.1");
        panel._server ??= new(Folders.Data);
        // The port is only written into the answer here and must match the one that
        // SimpleHTTPServer listens on.
        return panel._server.Start(host) ? $"http://{host}:8888/" : "something else uses its port, or there is no such address";
    }

    static void SetGroupId(int group)
    {
        // The cases are tried in order, and the group is written only if it is new and in range.
        // With 3 versions -1 to 2 are allowed, and 3 is refused. Each outcome is told by the same
        // alert.
        var (current, count) = (GameConfig.ReadLocalGroupId(), GameConfig.CONF_VERSIONS.Length);
        Game.QuitGameWithAlert(PopupPanelType.Alert_GroupIdChanged,
            group == current ? $"The current group ID is already {group}. Please input a new value."
            : group < -1 || group >= count ? $"Failed! The group ID range is [-1, {count - 1}]."
            : GameConfig.WriteLocalGroupId(group) ? $"Successfully! The group ID({current} --> {group}). Please restart the game."
            : "Failed! Can not save the new group ID.");
    }

    static string? DeleteDownloads()
    {
        var bundles = AssetBundleManager.Instance!;
        // Stopped first, or a running download could write into the folder while it is being
        // deleted.
        bundles.StopDownloadMissingAssets(false);
        // Without a folder the game simply goes on; only a real deletion leads to the restart.
        if (!Directory.Exists(bundles.localAssetsPath)) return "nothing has been downloaded";
        Directory.Delete(bundles.localAssetsPath, recursive: true);
        Game.QuitGameWithAlert(PopupPanelType.Alert_ServerUrlChanged, "All downloaded assets deleted. Please restart the game.");
        return null;
    }

    static string? SetShown(string path, bool shown)
    {
        // Inactive objects are searched as well, otherwise nothing hidden could be shown again. An
        // empty path is turned away before the search.
        if (path == "" || Scenes.FindObject(path, inactive: true) is not { } found) return "write the name or the path of an object into the field first";
        found.SetActive(shown);
        return null;
    }
}

using WqKit;

namespace Brisklume;

/// <summary>Shows the save of this device beside that of the game server, which is further, and lets the player choose.</summary>
public sealed class UserSyncChooseBox : PopupPanel
{
    const string LevelKey = "UserSyncChooseBox_ServerLevel", GoldKey = "UserSyncChooseBox_ServerGold", StarKey = "UserSyncChooseBox_ServerStar";
    const int Unknown = -1;

    /// <summary>A save that waits until the player can be asked.</summary>
    static WqJSONObject? _cacheServerJS;

    /// <summary>Level, coins and stars of the save that was last offered.</summary>
    static (int Level, int Gold, int Star) _server;

    [Authored] Text _serverLevelNum, _serverGoldNum, _serverStarNum, _localLevelNum, _localGoldNum, _localStarNum;

    UserSyncChooseBoxData _data;
    bool _chooseServer;

    static UserSyncChooseBox()
    {
        Forget();
        Runner.Resetting += Forget;
    }

    static void Forget() => (_cacheServerJS, _server) = (null, (Unknown, Unknown, Unknown));

    /// <summary>The save on which the player has decided.</summary>
    static (int Level, int Gold, int Star) Decided
    {
        get => (Prefs.Get(LevelKey, Unknown), Prefs.Get(GoldKey, Unknown), Prefs.Get(StarKey, Unknown));
        set
        {
            Prefs.Set(LevelKey, value.Level);
            Prefs.Set(GoldKey, value.Gold);
            Prefs.Set(StarKey, value.Star);
            Prefs.Save();
        }
    }

    // ---- what comes from the server

    /// <summary>Whether a save of the server is news. The same one is offered only once.</summary>
    public static bool CheckCanSync(int level, int gold, int star)
    {
        if (_server.Level == Unknown) _server = Decided;
        if (_server == (level, gold, star)) return false;
        _server = (level, gold, star);
        return true;
    }

    /// <summary>Keeps a save for the next quiet moment; without one there is nothing to choose.</summary>
    public static void UpdateCacheServerJS(WqJSONObject? server)
    {
        if (server == null) Forget();
        _cacheServerJS = server;
    }

    static int LevelOf(WqJSONObject save) => save.Get("levelStatus")?.GetInt("level", 0) ?? 0;

    /// <summary>Opens the box if a save is waiting.</summary>
    public static bool CanShowUserSyncChooseBox(Action<bool>? action)
    {
        if (_cacheServerJS is not { } server || PopupPanelManager.Current is not { } boxes) return false;
        _cacheServerJS = null;
        boxes.ShowUserSyncChooseBox(new(server, action));
        return true;
    }

    /// <summary>The player has another id: nothing was ever offered to this one.</summary>
    public static void ResetData()
    {
        Forget();
        if (Decided != _server) Decided = _server;
    }

    // ---- choosing

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        _data = (UserSyncChooseBoxData)popupPanelAnimInfo!.data!;
        var (server, user) = (_data.serverJS, GameManager.Instance!.User!);
        UserModel.UpdateJson(server);
        Show(_serverLevelNum, LevelOf(server));
        Show(_serverGoldNum, server.GetInt("cash", 0));
        Show(_serverStarNum, server.Get("starInfo")?.GetInt("base", 0) ?? 0);
        Show(_localLevelNum, user.CurrMaxLevel + 1);
        Show(_localGoldNum, user.Cash);
        Show(_localStarNum, user.StarInfo.Star);
    }

    static void Show(Text text, int num) => text.Content = StringUtil.FormatNum(num);

    public void OnServer() => Choose(true);
    public void OnLocal() => Choose(false);

    void Choose(bool server)
    {
        _chooseServer = server;
        PopupPanelManager.Current?.ShowUserSyncConfirmBox(this);
    }

    /// <summary>The level of the side that was chosen.</summary>
    internal string ChosenLevel => (_chooseServer ? _serverLevelNum : _localLevelNum).Content;

    public void ConfirmChoose()
    {
        if (IsHiding) return;
        WqDebug.Log("SyncConfirmLeve...Start!!!");
        var user = GameManager.Instance!.User!;
        Tracker.Track("syncChoose", _chooseServer, $"{user.NextLevel}.{user.Cash}.{user.StarInfo.Star}", $"{_server.Level}.{_server.Gold}.{_server.Star}");
        Decided = _server;
        if (_chooseServer)
        {
            WqDebug.Log("SyncConfirmLeve...Mid!!!");
            user.DeserializeFromJson(_data.serverJS, UserDataDeserializeType.ServerOverride);
            GameManager.Instance.OnUserDataUpdated();
        }
        _data.TiggerAction(_chooseServer);
        WqDebug.Log("SyncConfirmLeve...Before End!!!");
        PopupPanelManager.Current?.HideUserSyncChooseBox(this);
    }

    /// <summary>It waits for a choice.</summary>
    public override bool CanEscape() => true;
}

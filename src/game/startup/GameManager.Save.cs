using WqKit;

namespace Brisklume;

public sealed partial class GameManager
{
    /// <summary>The save is enciphered with this key; a file can only be read with the key that it was written with.</summary>
    internal static readonly string SaveKey = Environment.GetEnvironmentVariable("BRISKLUME_SAVE_KEY") is { Length: > 0 } key ? key : "b7Rk2mXq9L";

    /// <summary>An unreadable save stands where the new one would go.</summary>
    bool _saveIsLocked;

    /// <summary>What the player has reached since the last good save would be lost; and they have been told.</summary>
    bool _isUnsaved, _toldUnsaved;

    /// <summary>Seconds after which a save that failed is tried again.</summary>
    const float SaveRetryDelay = 5;
    double _nextSaveTry;

    internal static string SaveFile => Path.Combine(Folders.Data, "user.db");
    static string SideFile => FileUtil.SideFile(SaveFile);

    /// <summary>Another program holds the save, or the player may not read it. It may well be whole, so this is no time to begin anew.</summary>
    internal static bool IsSaveClosed => FileUtil.SafeReadAllBytes(SaveFile, out var result) == null && result == FileReadResult.Unreadable;

    /// <summary>
    /// Writes the current player's save; the old one stays until the new one is whole on disk. Nobody who saves has to reckon
    /// with a failure: it is logged, and the player is told when there is a moment for it.
    /// </summary>
    public void SaveData()
    {
        if (User == null) return;
        _isChanged = false;
        try
        {
            _isUnsaved = _saveIsLocked || !FileUtil.SafeWriteAllBytes(SaveFile, WqXXTea.Encrypt(SaveText(User), SaveKey));
        }
        catch (Exception e)
        {
            _isUnsaved = true;
            Log.Error("The player can't be saved", e);
        }
        if (!_isUnsaved) WqPurchaseManager.Instance?.OnSaved();
        _nextSaveTry = Clock.UnscaledTime + SaveRetryDelay;
    }

    /// <summary>On the map nothing is lost even when the program is killed; a level is saved as a whole when it ends.</summary>
    void SaveChanges()
    {
        var failed = _isUnsaved && !_saveIsLocked;
        if (IsActiveMapScene && (failed ? Clock.UnscaledTime >= _nextSaveTry : _isChanged)) SaveData();
    }

    static string SaveText(UserModel user) => WqJSON.Serialize(user.SerializeToJson(UserDataSerializeType.Local), true);

    /// <summary>Once in a run. False when there is nothing to tell.</summary>
    bool TellThatNothingIsSaved()
    {
        if (!_isUnsaved || _toldUnsaved) return false;
        _toldUnsaved = true;
        ShowAlert(PopupPanelType.Alert_UserDataException, AlertType.OK, LangConfig.Current.GetLangByKey("common.notSaved"), null);
        return true;
    }

    /// <summary>The player chose the server's copy, and it has been read.</summary>
    public void OnUserDataUpdated() => SaveData();

    internal void InitUser()
    {
        var bytes = FileUtil.SafeReadAllBytes(SaveFile, out var result);
        var known = ReadHeldBackUser() ?? (bytes is { Length: > 0 } ? ReadUser(bytes) : null);
        // The very first save was cut off: there is nobody yet whose progress could be lost.
        if (known == null && result == FileReadResult.Read && !File.Exists(SaveFile)) result = FileReadResult.Missing;
        if (known == null && result != FileReadResult.Missing)
        {
            KeepDamagedSave(File.Move);
            ShowAlert(PopupPanelType.Alert_UserDataException, AlertType.OK, LangConfig.Current.GetLangByKey("common.userDataException"), null);
        }
        if (known is { HasDamage: true }) KeepDamagedSave(File.Copy);
        User = known ?? UserModel.Create(true, null, UserDataDeserializeType.Local);
        if (result == FileReadResult.Missing)
        {
            NewInstallUser = true;
            User.videoAdsModel.InitUnlockLimit();
            User.videoAdsModel.RandomAdsConfigIndex();
            User.videoAdsModel.Reset();
        }
        User.OnUserLogin(true);
        _server.GetIfSrUser(Device.Id);
    }

    /// <summary>The player as saved; none when the file can't be read as a save, whatever is wrong with it.</summary>
    static UserModel? ReadUser(byte[] save)
    {
        try
        {
            return StringUtil.DeserializeFromStringToWqJson(WqXXTea.DecryptToString(save, SaveKey)) is { isDict: true } json
                ? UserModel.Create(true, json, UserDataDeserializeType.Local) : null;
        }
        catch (Exception e)
        {
            Log.Error("The save can't be read", e);
            return null;
        }
    }

    /// <summary>The last save, when it is whole but couldn't take the file's place: another program had that open until the game had ended.</summary>
    static UserModel? ReadHeldBackUser() =>
        File.Exists(SaveFile) && File.GetLastWriteTimeUtc(SideFile) >= File.GetLastWriteTimeUtc(SaveFile)
        && FileUtil.ReadAllBytes(SideFile) is { Length: > 0 } bytes && ReadUser(bytes) is { HasDamage: false } user ? user : null;

    /// <summary>The next write would destroy what may still be saved by hand, so it is kept under another name first.</summary>
    void KeepDamagedSave(Action<string, string, bool> keep)
    {
        var aside = SaveFile + ".damaged-" + Clock.UtcNow.ToString("yyyyMMdd-HHmmss", System.Globalization.CultureInfo.InvariantCulture);
        var from = File.Exists(SaveFile) ? SaveFile : SideFile;
        try
        {
            keep(from, aside, true);
            WqDebug.LogError($"[GameManager]InitUser: the save is damaged; as it was, it is kept as {aside}");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            _saveIsLocked = true;
            Log.Error("The save is damaged and can't be kept under another name either, so nothing is saved in this run", e);
        }
    }
}

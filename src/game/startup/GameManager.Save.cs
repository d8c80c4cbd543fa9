using WqKit;

namespace Brisklume;

public sealed partial class GameManager
{
    /// <summary>The save is enciphered with this key; a file can only be read with the key that it was written with.</summary>
    static readonly string SaveKey = Environment.GetEnvironmentVariable("BRISKLUME_SAVE_KEY") is { Length: > 0 } key ? key : "b7Rk2mXq9L";

    /// <summary>An unreadable save stands where the new one would go.</summary>
    bool _saveIsLocked;

    static string SaveFile => Folders.Data + "/user.db";

    /// <summary>Writes the current player's save; the old one stays until the new one is whole on disk.</summary>
    public void SaveData()
    {
        if (User == null || _saveIsLocked) return;
        var text = WqJSON.Serialize(User.SerializeToJson(UserDataSerializeType.Local), true);
        FileUtil.SafeWriteAllBytes(SaveFile, WqXXTea.Encrypt(text, SaveKey));
    }

    /// <summary>The player chose the server's copy, and it has been read.</summary>
    public void OnUserDataUpdated() => SaveData();

    internal void InitUser()
    {
        var bytes = FileUtil.SafeReadAllBytes(SaveFile, out var result);
        var json = bytes is { Length: > 0 } ? StringUtil.DeserializeFromStringToWqJson(WqXXTea.DecryptToString(bytes, SaveKey)) : null;
        var unreadable = json == null && result != FileReadResult.Missing;
        if (unreadable)
        {
            SetDamagedSaveAside();
            ShowAlert(PopupPanelType.Alert_UserDataException, AlertType.OK, LangConfig.Current.GetLangByKey("common.userDataException"), null);
        }
        User = UserModel.Create(true, json, UserDataDeserializeType.Local);
        if (json == null && !unreadable)
        {
            NewInstallUser = true;
            User.videoAdsModel.InitUnlockLimit();
            User.videoAdsModel.RandomAdsConfigIndex();
            User.videoAdsModel.Reset();
        }
        User.OnUserLogin(true);
        _server.GetIfSrUser(User.devId);
    }

    /// <summary>The next write would destroy what may still be saved by hand, so it moves out of the way first.</summary>
    void SetDamagedSaveAside()
    {
        var aside = SaveFile + ".damaged-" + Clock.UtcNow.ToString("yyyyMMdd-HHmmss", System.Globalization.CultureInfo.InvariantCulture);
        var from = File.Exists(SaveFile) ? SaveFile : SaveFile + "_temp";
        try
        {
            File.Move(from, aside, overwrite: true);
            WqDebug.LogError($"[GameManager]InitUser: the save can't be read; it is kept as {aside}");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            _saveIsLocked = true;
            Log.Error("The save can't be read and not be moved either, so nothing is saved in this run", e);
        }
    }
}

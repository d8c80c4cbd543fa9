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
        var unreadable = json is not { isDict: true } && result != FileReadResult.Missing;
        if (unreadable)
        {
            json = null;
            KeepDamagedSave(File.Move);
            ShowAlert(PopupPanelType.Alert_UserDataException, AlertType.OK, LangConfig.Current.GetLangByKey("common.userDataException"), null);
        }
        User = UserModel.Create(true, json, UserDataDeserializeType.Local);
        if (User.HasDamage) KeepDamagedSave(File.Copy);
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

    /// <summary>The next write would destroy what may still be saved by hand, so it is kept under another name first.</summary>
    void KeepDamagedSave(Action<string, string, bool> keep)
    {
        var aside = SaveFile + ".damaged-" + Clock.UtcNow.ToString("yyyyMMdd-HHmmss", System.Globalization.CultureInfo.InvariantCulture);
        var from = File.Exists(SaveFile) ? SaveFile : SaveFile + "_temp";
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

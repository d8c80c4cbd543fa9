namespace Brisklume;

/// <summary>Where the game begins: the order of its first scenes, and the first of them. Also where it ends when it can't go on.</summary>
public static class Boot
{
    public const string FirstScene = "FirstScene";

    /// <summary>Needs no other scene, and lies in another file than they do.</summary>
    const string LastScene = "Start/LastScene";

    /// <summary>Names all files that the game can't download. Whoever lacks one has copied only a part of the game.</summary>
    public const string FileList = "resources/files.txt";

    /// <summary>Without these nobody gets home. Any other file that is damaged costs only what is in it.</summary>
    static readonly string[] Needed = ["scenes.ab", "map.ab", "popup.ab", "d-default.ab"];

    public static void Start()
    {
        if ((FindMissing() ?? Assets.FindDamaged(Needed)) is { } damaged)
        {
            Refuse("start.lostFile", damaged);
            return;
        }
        if (GameManager.IsSaveClosed)
        {
            Refuse("start.closedSave", GameManager.SaveFile);
            return;
        }
        Scenes.BuildOrder = [FirstScene, nameof(SceneType.LauncherScene)];
        Scenes.SceneLost += static name =>
        {
            if (name != LastScene) Refuse("start.lostFile", name);
        };
        Scenes.Load(FirstScene);
        Text.GetReady();
    }

    static string? FindMissing()
    {
        var list = Path.Combine(Folders.Content, FileList);
        return !File.Exists(list) ? Path.GetFileName(list)
            : Path.GetFileName(File.ReadLines(list).FirstOrDefault(static name => !File.Exists(Path.Combine(Folders.Content, name))));
    }

    /// <summary>Leaves everything for a message that only leads out of the game.</summary>
    public static void Refuse(string reason, params object?[] args)
    {
        LoadingTips.Instance.Alive()?.Hide(null);
        Scenes.Load(LastScene);
        UIManager.Instance!.CreateUIHierarchy();
        GameManager.Instance!.QuitGameWithAlert(PopupPanelType.Alert_UserDataException, LangConfig.Current.GetLangByKey(reason, args));
    }
}

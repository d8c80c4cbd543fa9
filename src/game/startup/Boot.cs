namespace Brisklume;

/// <summary>Where the game begins: the order of its first scenes, and the first of them. Also where it ends when it can't go on.</summary>
public static class Boot
{
    public const string FirstScene = "FirstScene";

    /// <summary>Needs no other scene, and lies in another file than they do.</summary>
    const string LastScene = "Start/LastScene";

    /// <summary>
    /// How long each file is, and its name; the packs of tables know themselves whether they are whole. Whoever lacks a file, or has only the
    /// beginning of one, has copied only a part of the game.
    /// </summary>
    public const string FileList = "resources/files.txt";

    /// <summary>Without these nobody gets home. Any other file that is damaged costs only what is in it.</summary>
    static readonly string[] Needed = ["scenes.ab", "map.ab", "popup.ab", "d-default.ab"];

    public static void Start()
    {
        if ((FindCutShort() ?? Assets.FindDamaged(Needed)) is { } damaged)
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

    static string? FindCutShort()
    {
        var list = Path.Combine(Folders.Content, FileList);
        return Path.GetFileName(!File.Exists(list) ? list
            : File.ReadLines(list).Select(static line => line.Split(' ', 2)).FirstOrDefault(static file => file[0] != LengthOf(file[^1]))?[^1]);
    }

    /// <summary>None for a file that is missing. A link has a length of its own.</summary>
    static string LengthOf(string name) => new FileInfo(Path.Combine(Folders.Content, name)) is { Exists: true } file
        ? $"{((FileInfo?)file.ResolveLinkTarget(returnFinalTarget: true) ?? file).Length}" : "";

    /// <summary>Leaves everything for a message that only leads out of the game.</summary>
    public static void Refuse(string reason, params object?[] args)
    {
        LoadingTips.Instance.Alive()?.Hide(null);
        Scenes.Load(LastScene);
        UIManager.Instance!.CreateUIHierarchy();
        GameManager.Instance!.QuitGameWithAlert(PopupPanelType.Alert_UserDataException, LangConfig.Current.GetLangByKey(reason, args));
    }
}

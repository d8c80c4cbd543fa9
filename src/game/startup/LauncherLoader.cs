using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>Shows the first background and leads on to the start screen.</summary>
public sealed class LauncherLoader : Component
{
    public const string READ_EXTERNAL_STORAGE = "android.permission.READ_EXTERNAL_STORAGE";
    public const string WRITE_EXTERNAL_STORAGE = "android.permission.WRITE_EXTERNAL_STORAGE";

    /// <summary>Place of the start screen in the build order.</summary>
    const int LAUNCHER_SCENE_INDEX = 1;

    /// <summary>The first system that asks for storage while running.</summary>
    const int LastSystemWithoutQuestion = 23;

    public UITextLocalLanguage? notice, askText, quitText, obbDownloadText;

    /// <summary>The question for a permission.</summary>
    public SceneObject? ask;
    public ProgressBar? obbDownloadProgressBar;

    string _askPermission = "";

    protected override void OnCreate()
    {
        // What takes a moment is done now, while nothing moves yet: the language is chosen, and memory tidied that would be collected while the tables are read.
        _ = LangConfig.Current;
        GC.Collect(1);
        quitText?.Refresh("quit.game");
        StartRoutine(Launch());
    }

    static IEnumerator Launch()
    {
        var pause = Wait.Seconds(0.1f);
        yield return pause;
        yield return pause;
        Scenes.LoadAsync(Scenes.BuildOrder[LAUNCHER_SCENE_INDEX]);
    }

    public static bool HasAskPermission(string permission) => Prefs.Get("AskPermission_" + permission, 0) == 1;

    public static void SetHasAskPermission(string permission, int value)
    {
        Prefs.Set("AskPermission_" + permission, value);
        Prefs.Save();
    }

    /// <summary>Asks for a permission that is missing; texts and button tell whether the player has refused it before.</summary>
    public void CheckPermission(string permission)
    {
        if (permission == "") return;
        var missing = "";
        if (!Permissions.IsGranted(permission))
        {
            if (permission == READ_EXTERNAL_STORAGE && NativeUtil.GetSystemVersion() > LastSystemWithoutQuestion) return;
            var first = HasAskPermission(permission) ? "" : ".first";
            notice?.Refresh("READ_EXTERNAL_STORAGE" + first);
            askText?.Refresh("button" + first);
            missing = permission;
        }
        SetAskingPermission(missing);
    }

    public void SetAskingPermission(string permission)
    {
        _askPermission = permission;
        ask?.SetActive(permission != "");
    }

    public void OnAsk()
    {
        if (HasAskPermission(_askPermission)) NativeUtil.GotoSetting();
        else Permissions.Request(_askPermission, granted: () => SetAskingPermission(""), denied: () => SetHasAskPermission(_askPermission, 1));
    }

    public void OnDownloadObbProgress(float progress) => obbDownloadProgressBar?.SetValueTween(progress);

    protected override void OnPause(bool paused)
    {
        if (!paused) CheckPermission(_askPermission);
    }
}

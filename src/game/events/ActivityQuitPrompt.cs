using WqKit;

namespace Brisklume;

/// <summary>What the player is about to do in a level.</summary>
public enum QuitSource { QuitWithMove, QuitWithoutMove, GameFailedQuit }

/// <summary>Warns that something will be lost in a live event, and then ends the level or goes back to it.</summary>
public abstract class ActivityQuitPrompt : PopupPanel
{
    /// <summary>Raised when the player gives up although he could have had more moves.</summary>
    public const string CLOSE_EVENT = "ActivityQuitPrompt.CLOSE_EVENT";

    static QuitSource quitSource;

    bool _isAnswered;

    /// <summary>Lets the first event that has something to lose warn. False when there is none.</summary>
    public static bool TryShow(QuitSource source)
    {
        quitSource = source;
        return ActivityManager.Instance?.Controllers.Values.ToArray().Any(controller => controller.ShowQuitPrompt(source)) == true;
    }

    protected abstract void Hide();

    /// <summary>Tells of how the player has decided.</summary>
    protected virtual void Track(string action) { }

    /// <summary>What is at stake answers the player. So many seconds later the box closes.</summary>
    protected virtual float React(bool staysInLevel) => 0;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        _isAnswered = false;
    }

    public void KeepPlaying() => Answer("KeepPlaying", staysInLevel: true);
    public void OnClose() => Answer("Close", staysInLevel: false);

    void Answer(string action, bool staysInLevel)
    {
        if (IsShowingOrHiding || _isAnswered) return;
        _isAnswered = true;
        Track(action);
        After(React(staysInLevel), () =>
        {
            if (!staysInLevel) GiveUp();
            Hide();
        });
    }

    static void GiveUp()
    {
        switch (quitSource)
        {
            case QuitSource.QuitWithMove: LevelController.current.Alive()?.ComfirmQuitGame(); break;
            case QuitSource.QuitWithoutMove: LevelController.current.Alive()?.ComfirmQuitGameWithoutMove(); break;
            default: EventManager.ExecuteEvent(CLOSE_EVENT); break;
        }
    }

    /// <summary>The key says no as in the box before: to leaving, or to more moves.</summary>
    public override bool CanEscape() => EscapeBy(quitSource == QuitSource.GameFailedQuit ? OnClose : KeepPlaying);
}

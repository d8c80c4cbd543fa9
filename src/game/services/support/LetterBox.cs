/*
 * Takes the player's words and hands them to GameServerHelper with his level and last completed
 * task. Each change goes into a static draft, from which the field is filled at the next showing.
 */
namespace Brisklume;

/// <summary>A sheet of paper on which the player writes to the makers.</summary>
public sealed class LetterBox : PopupPanel
{
    [Authored] InputField _words;
    [Authored] Button _send;

    /// <summary>What was begun is still there when the box opens again.</summary>
    static string _draft = "";

    /// <summary>
    /// The draft outlives every box, so a reset has to empty it.
    /// </summary>
    static LetterBox() => Runner.Resetting += static () => _draft = "";

    protected override void OnCreate()
    {
        base.OnCreate();
        _words.Changed += words =>
        {
            _draft = words;
            // Blanks alone trim to "", which leaves the button off.
            _send.Interactable = words.Trim() != "";
        };
    }

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        _words.Value = _draft;
        _send.Interactable = _draft.Trim() != "";
    }

    protected override void OnShowEffectDone()
    {
        base.OnShowEffectDone();
        _words.Activate(select: false);
    }

    public void OnSend()
    {
        // A second press while the box hides sends nothing; without a user the words stay in the
        // field.
        if (IsHiding || GameManager.Instance?.User is not { } user) return;
        GameServerHelper.Instance?.Rating(user.CurrMaxLevel, 0, _words.Value.Trim(), user.taskLastAndNewState.lastCompleteTaskNotNull);
        _words.Value = "";
        OnClose();
        PromptInfo.Current?.ShowPrompt(LangConfig.Current.GetLangByKey("support.thanks"), 3);
    }

    public void OnClose()
    {
        if (!IsHiding) PopupPanelManager.Current?.HideLetterBox(this);
    }

    public override bool CanEscape() => EscapeBy(OnClose);
}

namespace Brisklume;

/// <summary>A sheet of paper on which the player writes to the makers: when he wants to, and when he was asked what could be better.</summary>
public sealed class RatingGameFeedbackBox : PopupPanel
{
    [Authored] InputField _input;
    [Authored] Button _send;

    bool _tellUserSendSucc;

    /// <summary>What was begun is still there when the box opens again.</summary>
    static string _draft = "";

    static RatingGameFeedbackBox() => Runner.Resetting += static () => _draft = "";

    protected override void OnCreate()
    {
        base.OnCreate();
        _input.SentBy = _send;
        _input.Changed += static words => _draft = words;
    }

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        _input.Value = _draft;
    }

    protected override void OnShowEffectDone()
    {
        base.OnShowEffectDone();
        _input.Activate(select: false);
    }

    /// <summary>Whoever is thanked has written to somebody: a letter that can't be kept stays open.</summary>
    public void OnConfirm()
    {
        if (IsHiding) return;
        if (!VuzHelpshift.Send(_input.Value.Trim()))
        {
            Tell(PopupPanelType.Default, "support.notKept");
            return;
        }
        _input.Value = "";
        _tellUserSendSucc = true;
        OnClose();
    }

    protected override void OnHideEffectDone()
    {
        base.OnHideEffectDone();
        if (!_tellUserSendSucc) return;
        _tellUserSendSucc = false;
        Tell(PopupPanelType.Alert_RatingSendSucc, "Rating.ratingsendSucc");
    }

    static void Tell(PopupPanelType type, string text) => PopupPanelManager.Current?.ShowAlert(type, new() { content = LangConfig.Current.GetLangByKey(text) }, AlertType.OK);

    public void OnClose()
    {
        if (!IsHiding) PopupPanelManager.Current?.HideRatingGameFeedbackBox(this);
    }

    public override bool CanEscape() => EscapeBy(OnClose);
}

/*
 * Asks for an opinion in up to two steps: a like is counted and leads to the store, while a
 * dislike opens a second box that leads to a support conversation or the feedback box. Answers are
 * ignored once a box is hiding, so a second click counts nothing.
 */
namespace Brisklume;

/// <summary>Does the player like the game?</summary>
public sealed class EvaluationBox : PopupPanel
{
    public override bool CanEscape() => EscapeBy(OnClose);

    public void OnClose() => PopupPanelManager.Current!.HideEvaluationBox(this);

    public void Like()
    {
        if (IsHiding) return;
        OnClose();
        // Any count above zero keeps EvaluationBoxAutoShowChecker from asking again.
        GameManager.Instance!.User!.RateStatus.Times++;
        GameManager.Instance.MarkUserDataSyncIsDirty();
        GameManager.Instance.GotoStore();
    }

    public void DisLike()
    {
        if (IsHiding) return;
        OnClose();
        PopupPanelManager.Current!.ShowRatingTransistionPopup();
    }
}

/// <summary>Then the game would like to know why.</summary>
public sealed class RatingTransistionPopup : PopupPanel
{
    bool _showHelpShiftAfterClose;

    public override bool CanEscape() => EscapeBy(OnClose);

    public void OnClose() => PopupPanelManager.Current!.HideRatingTransistionPopup(this);

    public void OnOK()
    {
        if (IsHiding) return;
        OnClose();
        // The conversation waits until OnHideEffectDone, while the feedback box is opened at once.
        if (VuzHelpshift.IsCanContactUs) _showHelpShiftAfterClose = true;
        else PopupPanelManager.Current!.ShowRatingGameFeedbackBox();
    }

    protected override void OnHideEffectDone()
    {
        base.OnHideEffectDone();
        if (!_showHelpShiftAfterClose) return;
        _showHelpShiftAfterClose = false;
        VuzHelpshift.ShowConversation();
    }
}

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
    public override bool CanEscape() => EscapeBy(OnClose);

    public void OnClose() => PopupPanelManager.Current!.HideRatingTransistionPopup(this);

    public void OnOK()
    {
        if (IsHiding) return;
        OnClose();
        PopupPanelManager.Current!.ShowRatingGameFeedbackBox();
    }
}

/// <summary>The player writes what could be better.</summary>
public sealed class RatingGameFeedbackBox : PopupPanel
{
    public InputField input;

    bool _tellUserSendSucc;

    public override bool CanEscape() => EscapeBy(OnClose);

    protected override void OnShowEffectDone()
    {
        base.OnShowEffectDone();
        input.Activate();
    }

    public void OnConfirm()
    {
        if (IsHiding) return;
        var words = input.Value.Trim();
        OnClose();
        if (words == "" || GameManager.Instance?.User is not { } user) return;
        GameServerHelper.Instance?.Rating(user.CurrMaxLevel, 0, words, user.taskLastAndNewState.lastCompleteTaskNotNull);
        _tellUserSendSucc = true;
    }

    public void OnClose() => PopupPanelManager.Current!.HideRatingGameFeedbackBox(this);

    protected override void OnHideEffectDone()
    {
        base.OnHideEffectDone();
        if (!_tellUserSendSucc) return;
        _tellUserSendSucc = false;
        PopupPanelManager.Current!.ShowAlert(PopupPanelType.Alert_RatingSendSucc, new() { content = LangConfig.Current.GetLangByKey("Rating.ratingsendSucc") }, AlertType.OK);
    }
}

namespace Brisklume;

/// <summary>Shows a little film about a blocker before the level that has it. The player can go on once he has seen how it goes.</summary>
public sealed class ObstaclesIntroducePanel : SlidingPanel
{
    public Video video;
    public UITextLanguage description;
    public Button continueButton;

    double _lockedFor;

    protected override float DelayBefore => 0;

    /// <summary>It stays until the player goes on.</summary>
    protected override float WaitDelay => float.MaxValue;

    static LevelVideoTutorialConfig.Item? Item => LevelVideoTutorialConfig.Current.GetItem(GameManager.Instance?.currLevel ?? -1);

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        description.langKey = Item?.descriptionKey ?? "";
        description.Refresh();
        // Whoever has seen it can go on at once, as if there were no film.
        var (user, seen) = (GameManager.Instance!.User!, $"film {description.langKey}");
        _lockedFor = video.Prepare(popupPanelAnimInfo?.data as string ?? "") && !user.IsEventPlayed(seen) ? Item?.videoForceShowTime ?? 0 : 0;
        user.SetEventIsPlayed(seen);
        continueButton.Interactable = _lockedFor <= 0;
        Tracker.Track("beachGuide", description.langKey, TrackPanelActionType.Show);
    }

    protected override void OnMovedIn() => video.Play();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_lockedFor <= 0 || !video.IsPlaying) return;
        _lockedFor -= Clock.Delta;
        continueButton.Interactable = _lockedFor <= 0;
    }

    public override void BoxOverlayClick() { }

    public void OnContinue()
    {
        if (IsMoving || !continueButton.Interactable) return;
        Tracker.Track("beachGuide", description.langKey, TrackPanelActionType.Hide);
        MoveOut();
    }

    public override bool CanEscape() => EscapeBy(OnContinue);

    protected override void OnMovedOut()
    {
        PopupPanelManager.Current!.HideObstaclesIntroducePanel(this);
        LevelController.current.Alive()?.LevelDoStart();
    }
}

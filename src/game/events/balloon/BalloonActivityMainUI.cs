namespace Brisklume;

/// <summary>Tells how one takes off, and after that who has risen how far.</summary>
public sealed class BalloonActivityMainUI : ActivityBox
{
    public UITextLanguage title, text;

    /// <summary>For who still collects: his pieces, and how many it takes.</summary>
    public SceneObject descUI;
    public Image collected;
    public Text collectedCount;

    public BalloonActivityRankUI rankUI;

    /// <summary>What is seen while the race goes on, and afterwards.</summary>
    public SceneObject[] duringRace = [], afterRace = [];

    protected override ActivityType Type => ActivityType.DailyEvent_Balloon_A;
    protected override ShowStartBoxReason StartReason => ShowStartBoxReason.fromBalloonActivity;

    public override PopupEffectType GetEffectTypeByWayType(PopupPanelWayType way) => PopupEffectType.FLOAT;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        if (ActivityManager.Find<BalloonActivityController>() is not { } race) return;
        var model = race.GetUserModel();
        var needed = BalloonActivityConfig.Current.baseAwawrdBombCount;
        title.langKey = model.hasGotBaseAwards ? "event.balloon.places" : "event.balloon.title";
        title.Refresh();
        text.langKey = model.isClosed ? "event.balloon.over" : model.hasGotBaseAwards ? "event.balloon.higher" : "event.balloon.rule";
        text.arg = model.hasGotBaseAwards ? "" : $"{needed}";
        foreach (var part in duringRace) part.SetActive(!model.isClosed);
        foreach (var part in afterRace) part.SetActive(model.isClosed);
        descUI.SetActive(!model.hasGotBaseAwards);
        rankUI.Object.SetActive(model.hasGotBaseAwards);
        // At first he comes from below everybody.
        if (model.hasGotBaseAwards) rankUI.Show(race.RefreshRankList(), model.lastShownRank > 0 ? model.lastShowIndex : int.MaxValue, model.isClosed);
        collected.Fill = needed > 0 ? (float)model.bombCount / needed : 1;
        collectedCount.Content = $"{model.bombCount} / {needed}";
    }

    protected override void OnShowEffectDone()
    {
        base.OnShowEffectDone();
        if (!rankUI.Object.ActiveSelf || Events.GetUserModel<BalloonActivityUserModel>(Type) is not { } model) return;
        (model.lastShownRank, model.lastShowIndex) = rankUI.Climb();
        GameManager.Instance?.User?.MarkChanged();
    }

    protected override void Track(TrackPanelActionType action)
    {
        if (action == TrackPanelActionType.Show && Events.GetUserModel<BalloonActivityUserModel>(Type) is { } model)
            Tracker.Track("balloonPanel", model.hasGotBaseAwards ? "Rank" : "Rule", OpenedBy, model.lastShownRank, (int)model.timeLeft, EventId);
    }

    protected override void Hide() => PopupPanelManager.Current?.HideBalloonActivityMainUI(this);
}

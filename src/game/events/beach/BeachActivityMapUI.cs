/*
 * Draws castle progress over the beach and turns clicks into boxes, the next level or the way
 * home. InitView takes its values from the controller; it runs on Show, on the event before the
 * map's entry animation, and when a treasure has been seen. Clicks count only while IsFree holds.
 */
using WqKit;

namespace Brisklume;

/// <summary>What lies over the beach: the way into the next level, how far the castle is free, and the way home.</summary>
public sealed class BeachActivityMapUI : MapUIButtons
{
    public static BeachActivityMapUI? Instance { get; private set; }

    public ProgressBar progress;
    public Image progressIcon;
    public Text timeLabel, levelLabel;
    public SceneObject levelBtn;

    readonly Countdown _timeLeft = new();
    /// <summary>
    /// Set by the first way home, so that a second click can't start another map change; Show
    /// clears it for the next visit.
    /// </summary>
    bool _isLeaving;

    static BeachActivityController? Party => BeachActivityController.Current;

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        EventManager.RegisterEvent(VuzEnvController.BeforeEnterMapAnimEvent, InitView);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        EventManager.UnregisterEvent(VuzEnvController.BeforeEnterMapAnimEvent, InitView);
        // Another one may have taken the place already, and must keep it.
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    public override void Show()
    {
        base.Show();
        _isLeaving = false;
        BeachActivityEnergyPropertyView.Show();
        InitView();
    }

    public void InitView()
    {
        if (Party is not { } party) return;
        var (castle, levels) = (party.SeenCastle, BeachActivityConfig.Current.GetLevels(party.SeenCastle).Count);
        // Once the last treasure has been seen, the height is one more than the levels, say 6 for
        // 5, so it is capped.
        var wins = Math.Min(party.GetCastleHeight(castle), levels);
        progress.MaxValue = levels;
        progress.SetValueTween(wins);
        // After a lost castle, or at the start of the next, the bar drops at once instead of
        // running backwards.
        if (progress.currValue > wins) progress.SetValueImmedia(wins);
        progressIcon.Picture = Assets.Find<Picture>(BeachActivityStatusUI.CastleIcon(castle, complete: true));
        levelLabel.Content = BeachActivityConfig.Current.GetLevelName(party.GetLevelId()) ?? "";
        levelBtn.SetActive(party.GetActivityStatus() == ActivityStatus.Started);
    }

    /// <summary>
    /// While IsFree is false the way home isn't taken and _isLeaving stays unset, so the next
    /// update tries again.
    /// </summary>
    protected override void OnUpdate()
    {
        // The save to which the party belonged has gone.
        if (Party == null && !_isLeaving) OnHomeBtnClocked();
        if (Party?.GetUserModel().timeLeft is { } left) _timeLeft.Show(timeLabel, left);
    }

    // ---- buttons

    public void OnIntroBtnClicked()
    {
        if (IsFree) PopupPanelManager.Current!.ShowBeachActivityIntroUI();
    }

    public void OnSettingBtnClicked()
    {
        if (!IsFree) return;
        SoundManager.MapLevelButtonOn();
        PopupPanelManager.Current!.ShowSettingBox();
    }

    public void OnHomeBtnClocked()
    {
        if (!IsFree || _isLeaving) return;
        _isLeaving = true;
        BeachActivityController.LeaveBeachMap();
    }

    public void OnProgressBarClicked()
    {
        if (IsFree) PopupPanelManager.Current!.ShowBeachActivityStatusUI("Bar");
    }

    public void OnPlayBtnClicked()
    {
        if (!IsFree || Party is not { } party || party.GetActivityStatus() != ActivityStatus.Started) return;
        // The status has been checked above, so only a lack of shovels leads here, and the player
        // is offered new ones.
        if (!party.CanPlay)
        {
            PopupPanelManager.Current!.ShowBeachActivityBuyEnergyUI();
            return;
        }
        TutorManager.Instance!.TutoDone();
        SoundManager.MapLevelButtonOn();
        PopupPanelManager.Current!.ShowStartBox(party.GetLevelId(), PopupPanelWayType.Normal, ShowStartBoxReason.fromBeachActivity);
    }
}

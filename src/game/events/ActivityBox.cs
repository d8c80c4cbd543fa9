using WqKit;

namespace Brisklume;

/// <summary>What the player does with the box of an event.</summary>
public enum TrackPanelActionType { Show, Play, Hide }

/// <summary>The box that tells about a live event. It shows the time that is left, leads into a level, and closes with the event.</summary>
public abstract class ActivityBox : PopupPanel
{
    public Text? timeLabel;

    readonly Countdown _timeLeft = new();

    protected abstract ActivityType Type { get; }

    /// <summary>How the start of a level is told of that the player begins from here.</summary>
    protected virtual ShowStartBoxReason StartReason => ShowStartBoxReason.otherReason;

    protected abstract void Hide();

    /// <summary>Tells of what the player does with it.</summary>
    protected abstract void Track(TrackPanelActionType action);

    /// <summary>"Auto" when it has opened by itself, and otherwise by what the player has opened it.</summary>
    protected string OpenedBy { get; private set; } = "";

    protected int EventId => Events.GetController(Type, false)?.Id ?? 0;

    /// <summary>The player may leave it now.</summary>
    protected virtual bool CanClose => true;

    protected static ActivityManager Events => ActivityManager.Instance!;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        EventManager.RegisterEvent<ActivityType>(ActivityManager.EVT_ACTIVITY_CLOSE, OnActivityClosed);
        OpenedBy = popupPanelAnimInfo?.data switch { true => "Auto", string source => source, _ => "Manual" };
        Track(TrackPanelActionType.Show);
    }

    protected override void OnHideEffectStart()
    {
        base.OnHideEffectStart();
        EventManager.UnregisterEvent<ActivityType>(ActivityManager.EVT_ACTIVITY_CLOSE, OnActivityClosed);
    }

    protected override void OnDestroy()
    {
        EventManager.UnregisterEvent<ActivityType>(ActivityManager.EVT_ACTIVITY_CLOSE, OnActivityClosed);
        base.OnDestroy();
    }

    void OnActivityClosed(ActivityType type)
    {
        if (type == Type && !IsHiding) Hide();
    }

    protected override void OnUpdate() => _timeLeft.Show(timeLabel, Events.GetTimeLeft(Type));

    public void ClosePanel()
    {
        if (IsHiding || !CanClose) return;
        Track(TrackPanelActionType.Hide);
        Hide();
    }

    /// <summary>The player goes on from here. False when he has done so already.</summary>
    protected bool GoOn()
    {
        if (IsHiding) return false;
        Track(TrackPanelActionType.Play);
        Hide();
        return true;
    }

    public void PlayLevel()
    {
        if (!GoOn()) return;
        TutorManager.Instance!.TutoDone();
        SoundManager.MapLevelButtonOn();
        PopupPanelManager.Current?.ShowStartBox(MapUINormal.GetPlayLevelID(), PopupPanelWayType.Normal, StartReason);
    }

    public override bool CanEscape() => EscapeBy(ClosePanel);
    public override void BoxOverlayClick() => ClosePanel();
}

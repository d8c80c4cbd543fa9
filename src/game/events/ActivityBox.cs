using WqKit;

namespace Brisklume;

/// <summary>The box that tells about a live event. It shows the time that is left, leads into a level, and closes with the event.</summary>
public abstract class ActivityBox : PopupPanel
{
    public Text? timeLabel;

    double _lastTimeLeft = -1;

    protected abstract ActivityType Type { get; }
    protected abstract void Hide();

    /// <summary>The player may leave it now.</summary>
    protected virtual bool CanClose => true;

    protected static ActivityManager Events => ActivityManager.Instance!;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        EventManager.RegisterEvent<ActivityType>(ActivityManager.EVT_ACTIVITY_CLOSE, OnActivityClosed);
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

    protected override void OnUpdate()
    {
        if (timeLabel == null || Math.Floor(Events.GetTimeLeft(Type)) is var left && left == _lastTimeLeft) return;
        _lastTimeLeft = left;
        timeLabel.Content = UserInfo.FormatUnlimitedTime((int)left);
    }

    public void ClosePanel()
    {
        if (!IsHiding && CanClose) Hide();
    }

    public void PlayLevel()
    {
        if (IsHiding) return;
        Hide();
        SoundManager.MapLevelButtonOn();
        PopupPanelManager.Current?.ShowStartBox(MapUINormal.GetPlayLevelID(), PopupPanelWayType.Normal, ShowStartBoxReason.fromMapButton);
    }

    public override bool CanEscape() => EscapeBy(ClosePanel);
    public override void BoxOverlayClick() => ClosePanel();
}

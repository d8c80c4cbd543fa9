namespace Brisklume;

/// <summary>Tells what the toy-car race is about, and leads to the cars.</summary>
public sealed class ToyCarRacingActivityIntroUI : ActivityBox
{
    protected override ActivityType Type => ActivityType.ToyCarEvent;

    public void OnJoinBtnClicked()
    {
        if (GoOn()) PopupPanelManager.Current?.ShowToyCarRacingActivitySelectTeamUI();
    }

    protected override void Track(TrackPanelActionType action) => Tracker.Track("toyCarPanel", OpenedBy, action, EventId);
    protected override void Hide() => PopupPanelManager.Current?.HideToyCarRacingActivityIntroUI(this);
}

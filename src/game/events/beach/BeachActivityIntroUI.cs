namespace Brisklume;

/// <summary>The rules of the beach party in three pictures.</summary>
public sealed class BeachActivityIntroUI : ActivityBox
{
    protected override ActivityType Type => ActivityType.Summer_Event_A;
    protected override void Track(TrackPanelActionType action) => Tracker.Track("howToPlay", action);
    protected override void Hide() => PopupPanelManager.Current?.HideBeachActivityIntroUI(this);
}

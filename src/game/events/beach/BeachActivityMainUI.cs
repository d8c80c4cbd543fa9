/*
 * Invites the player to the beach: OK starts the journey once GoOn allows it, and EnteryBeachMap
 * still does nothing if the party isn't open.
 */
namespace Brisklume;

/// <summary>Asks the player to the beach.</summary>
public sealed class BeachActivityMainUI : ActivityBox
{
    protected override ActivityType Type => ActivityType.Summer_Event_A;

    public void OnOkBtnClocked()
    {
        if (GoOn()) BeachActivityController.Current?.EnteryBeachMap("Box");
    }

    protected override void Track(TrackPanelActionType action) => Tracker.Track("beachPartyPanel", action);
    protected override void Hide() => PopupPanelManager.Current?.HideBeachActivityMainUI(this);
}

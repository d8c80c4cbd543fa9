namespace Brisklume;

/// <summary>Asks the player to the beach.</summary>
public sealed class BeachActivityMainUI : ActivityBox
{
    protected override ActivityType Type => ActivityType.Summer_Event_A;

    public void OnOkBtnClocked()
    {
        if (IsHiding) return;
        Hide();
        BeachActivityController.Current?.EnteryBeachMap();
    }

    protected override void Hide() => PopupPanelManager.Current?.HideBeachActivityMainUI(this);
}

namespace Brisklume;

/// <summary>What a full basket has brought.</summary>
public sealed class EasterDayActivityMapEnegyUI : MapFindsEnergyUI
{
    protected override ActivityType Type => ActivityType.EasterDay;
    protected override void Hide() => PopupPanelManager.Current?.HideEasterDayMapEnegyUI(this);
}

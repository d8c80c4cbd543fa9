/*
 * Ties the shared thanks box to the duck event and has PopupPanelManager hide it.
 */
namespace Brisklume;

/// <summary>The mother's thanks for five ducklings.</summary>
public sealed class FindDucksActivityMapEnergyUI : MapFindsEnergyUI
{
    protected override ActivityType Type => ActivityType.DailyEvent_Ducks;
    protected override void Hide() => PopupPanelManager.Current?.HideFindDucksActivityMapEnegyUI(this);
}

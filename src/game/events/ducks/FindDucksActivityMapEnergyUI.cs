namespace Brisklume;

/// <summary>The mother's thanks for five ducklings.</summary>
public sealed class FindDucksActivityMapEnergyUI : MapFindsEnergyUI
{
    static FindDucksActivityController? Ducks => ActivityManager.Instance?.GetController<FindDucksActivityController>(ActivityType.DailyEvent_Ducks, false);

    protected override ActivityType Type => ActivityType.DailyEvent_Ducks;
    protected override int Seconds => (Ducks?.GetDelayInfoEnergyCount ?? 1) * FindDucksActivityController.ENEGY_TIME;
    protected override void OnArrived() => Ducks?.ClearDelayInfos();
    protected override void Hide() => PopupPanelManager.Current?.HideFindDucksActivityMapEnegyUI(this);
}

/*
 * Each toggle that turns on stores its car's number here and animates that car, while one that
 * turns off sets its car standing still again. The choice reaches the race only through the join
 * button, whose call to Join does nothing if the player already has a car or the race is closed.
 */
namespace Brisklume;

/// <summary>The player chooses his car. Whoever closes the box can join later.</summary>
public sealed class ToyCarRacingActivitySelectTeamUI : ActivityBox
{
    /// <summary>The cars in their order, and what each is chosen with.</summary>
    public Skeleton[] cars = [];
    public Toggle[] choices = [];
    public UITextLanguage carName;

    /// <summary>The first one is marked already.</summary>
    int _selectedCarId = 1;

    protected override ActivityType Type => ActivityType.ToyCarEvent;

    ToyCarRacingActivityUserModel? Model => Events.GetUserModel<ToyCarRacingActivityUserModel>(Type);

    protected override void OnCreate()
    {
        base.OnCreate();
        // Toggles count from 0 but cars from 1: choices[2] selects car 3, which is cars[2], so
        // both arrays must keep the same order.
        foreach (var (i, choice) in choices.Index())
            choice.Changed += on =>
            {
                if (on) OnCarSelected(i + 1);
                else cars[i].Play("still", true);
            };
    }

    void OnCarSelected(int car)
    {
        _selectedCarId = car;
        // Counts each toggle that turns on, not only the final choice.
        if (Model != null) Model.teamSelectCount++;
        cars[car - 1].Play("strike");
        cars[car - 1].Queue("go", true);
        carName.langKey = $"DailyEvent_ToyCar_Name_{car}";
        carName.Refresh();
    }

    public void OnJoinBtnClicked()
    {
        if (!GoOn()) return;
        ActivityManager.Find<ToyCarRacingActivityController>()?.Join(_selectedCarId);
        PopupPanelManager.Current?.ShowToyCarRacingActivityStartRaceUI();
    }

    protected override void Track(TrackPanelActionType action) => Tracker.Track("SelectCar", action, _selectedCarId, Model?.teamSelectCount, EventId);

    protected override void Hide() => PopupPanelManager.Current?.HideToyCarRacingActivitySelectTeamUI(this);
}

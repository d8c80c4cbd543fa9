/*
 * Presents the car stored in the model, whose carId picks both the skeleton and the name, so Join
 * has to run before this box opens.
 */
namespace Brisklume;

/// <summary>The chosen car drives up and waits for the player's first level.</summary>
public sealed class ToyCarRacingActivityStartRaceUI : ActivityBox
{
    public Skeleton car;
    public UITextLanguage carName;

    protected override ActivityType Type => ActivityType.ToyCarEvent;
    protected override ShowStartBoxReason StartReason => ShowStartBoxReason.fromToyCarRacingActivity;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        // Fails for a missing model as well as for carId 0, and car and name then stay untouched;
        // carId 3 loads Events/Car3.
        if (Events.GetUserModel<ToyCarRacingActivityUserModel>(Type) is not { carId: > 0 and var id }) return;
        car.Data = Assets.Find<SkeletonData>($"Events/Car{id}");
        car.Play("in");
        car.Queue("still", true);
        carName.langKey = $"DailyEvent_ToyCar_Name_{id}";
        carName.Refresh();
    }

    protected override void Track(TrackPanelActionType action) => Tracker.Track("joinSuccess", action, EventId);
    protected override void Hide() => PopupPanelManager.Current?.HideToyCarRacingActivityStartRaceUI(this);
}

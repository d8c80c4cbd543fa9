/*
 * Brings the event's box up to date when its opening effect starts: the cone, the marks on the
 * gift rows and the greeting all follow from the saved scoop count, which is only read here.
 */
namespace Brisklume;

/// <summary>Shows how tall the player's cone is, and what its scoops bring.</summary>
public sealed class FoodTruckActivityMainUI : ActivityBox
{
    public IceCreamCone cone;
    public ScoopGift[] gifts = [];

    /// <summary>The ice-cream man.</summary>
    public Skeleton characterSpine;

    protected override ActivityType Type => ActivityType.DailyEvent_FoodTruck_A;
    protected override ShowStartBoxReason StartReason => ShowStartBoxReason.fromFoodTruckActivity;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        // Without a user model the box shows an empty cone.
        var scoops = Events.GetUserModel<FoodTruckActivityUserModel>(Type)?.foodCount ?? 0;
        cone.Show(scoops);
        // With 5 scoops, the rows for 2 and 5 are marked as taken.
        foreach (var gift in gifts) gift.taken.SetActive(scoops >= gift.scoop);
        characterSpine.Play("Bow");
        characterSpine.Queue("Stand", true);
    }

    protected override void Track(TrackPanelActionType action) => Tracker.Track("IceTruckPanel", EventId, action, OpenedBy);
    protected override void Hide() => PopupPanelManager.Current?.HideFoodTruckActivityMainUI(this);
}

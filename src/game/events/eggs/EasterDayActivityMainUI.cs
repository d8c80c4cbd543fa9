/*
 * Fills the Easter box from the user model each time its show effect starts, and leaves opening,
 * closing and tracking to ActivityBox and PopupPanelManager.
 */
namespace Brisklume;

/// <summary>The hare tells what is to be done, and the basket what has been found.</summary>
public sealed class EasterDayActivityMainUI : ActivityBox
{
    public Skeleton picture;
    public EggBasket basket;
    public Text giftText;

    protected override ActivityType Type => ActivityType.EasterDay;
    protected override ShowStartBoxReason StartReason => ShowStartBoxReason.fromEasterDayActivity;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        // Uses eggsCount, so after a fifth egg the basket shows 0 here, ready for the next round.
        // Without a model it stays untouched.
        if (Events.GetUserModel<EasterDayActivityUserModel>(Type) is { } model) basket.Show(model.eggsSkin, model.eggsCount);
        giftText.Content = MapFindsController.ENEGY_AWARD_ITEM.numToString;
        picture.Play("Click");
        picture.Queue("Still", true);
    }

    protected override void Track(TrackPanelActionType action) => Tracker.Track("EasterPanel", action, OpenedBy);
    protected override void Hide() => PopupPanelManager.Current?.HideEasterDayActivityMainUI(this);
}

/*
 * Runs one routine from opening to closing: the heart flies from the event's button to the middle,
 * waits for a click, flies on to the energy icon, and then the subclass's Hide is called. Clicks
 * reach the routine only through _isClicked. The event's delay infos set the time shown at the
 * start and are cleared after the second flight.
 */
using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>What five finds have brought: a heart comes out of the event's button, tells how long lives last now, and with a click flies to them.</summary>
public abstract class MapFindsEnergyUI : PopupPanel
{
    const float FlightTime = 1, RestTime = 0.5f;

    public SceneObject heart, continueText;
    public Text heartTime;

    bool _isClicked;

    protected abstract ActivityType Type { get; }
    protected abstract void Hide();

    MapFindsController? Event => ActivityManager.Instance?.GetController<MapFindsController>(Type, false);

    public override PopupEffectType GetEffectTypeByWayType(PopupPanelWayType way) => PopupEffectType.NONE;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        StartRoutine(Play());
    }

    IEnumerator Play()
    {
        _isClicked = false;
        continueText.SetActive(false);
        // One ENEGY_TIME per delay info, so 2 show twice that time; without a controller it counts
        // as 1.
        heartTime.Content = new SystemAwardItem(SysteItemType.UnlimitEnergy, 0, (Event?.GetDelayInfoEnergyCount ?? 1) * MapFindsController.ENEGY_TIME).numToString;
        heart.SetActive(true);
        (heart.LocalPosition, heart.LocalScale) = (default, Vector3.One);
        // The middle is read after the local position is reset and before the heart jumps to the
        // button.
        var (middle, flies) = (heart.Position, false);
        if (ActivityEntry.Of(Type) is { } button) heart.Position = button.Object.Position;
        yield return Fly(middle, "Heart_fuhuo_FlyCurve3");
        continueText.SetActive(true);
        yield return Wait.Until(() => _isClicked);
        continueText.SetActive(false);
        if (UserInfo.Current is { } bar) yield return Fly(bar.energyPropertyView.icon.Position, "Heart_fuhuo_FlyCurve2");
        heart.SetActive(false);
        Event?.ClearDelayInfos();
        yield return Wait.Seconds(RestTime);
        Hide();

        IWait Fly(Vector3 to, string curve)
        {
            // Set before the flight starts, or the wait would end at once.
            flies = true;
            MiscUtils.FlyTo(heart, to, curve, FlightTime, () => flies = false);
            return Wait.Until(() => !flies);
        }
    }

    /// <summary>
    /// Counts only while the text shows, so clicks during a flight are dropped.
    /// </summary>
    public override void BoxOverlayClick() => _isClicked |= continueText.ActiveSelf;
    public override bool CanEscape() => EscapeBy(BoxOverlayClick);
}

/*
 * Replays on the reward screen an egg that the model already holds: the basket first shows without
 * it, then the egg flies to its place and is added. Nothing is granted here.
 */
using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>The egg that a won level has brought. It waits for a click, and flies into the basket.</summary>
public sealed class EasterDayActivityLvRewardUI : ActivityLvRewardUI
{
    const float FlightTime = 0.8f, LookAfter = 1.3f;

    public EggBasket basket;
    public Skeleton bigEgg;

    /// <summary>Shows when the basket is full. The player gets it at home.</summary>
    public SceneObject energy;
    public Text energyTimeText;

    public override IEnumerator Show()
    {
        if (ActivityManager.Instance?.GetUserModel<EasterDayActivityUserModel>(ActivityType.EasterDay) is not { } model) yield break;
        // The model's eggsCount is already 0 after a fifth egg, while lastEggsCount still says 5.
        var (skins, found) = (model.eggsSkin, model.lastEggsCount);
        energy.SetActive(false);
        // One fewer, so the new egg's place looks empty until it lands.
        basket.Show(skins, found - 1);
        bigEgg.Skin = skins[found - 1];
        bigEgg.Play("Appear");
        SoundManager.EventThing("egg");
        yield return WaitForClick(2.4f);
        bigEgg.Play("Fly", true);
        // The parent travels while the egg itself shrinks to the size of its place.
        var (egg, place, flies) = (bigEgg.Object.Parent!, basket.eggs[found - 1].Object, true);
        bigEgg.Object.RunAction(new WqScaleTo(FlightTime, basket.Object.LocalScale.X * place.LocalScale.X));
        MiscUtils.FlyTo(egg, place.Position, "Eggs_fuhuo_FlyCurve1", FlightTime, () => flies = false);
        // Waits for the landing callback, since the basket may only gain the egg once the flight
        // is over.
        yield return Wait.Until(() => !flies);
        egg.SetActive(false);
        basket.Add(skins, found);
        SoundManager.MapLevelButtonOn();
        if (found == EasterDayActivityController.MAX_EGG)
        {
            energyTimeText.Content = MapFindsController.ENEGY_AWARD_ITEM.numToString;
            energy.SetActive(true);
            energy.LocalScale = new(0.2f);
            energy.RunAction(new WqEaseBackOut(new WqScaleTo(0.35f, 1)));
        }
        yield return WaitForClick(LookAfter);
    }
}

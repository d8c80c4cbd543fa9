using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>After a won level a scoop falls onto the cone, and maybe there is a gift in it.</summary>
public sealed class FoodTruckActivityLvRewardUI : ActivityLvRewardUI
{
    /// <summary>Lets the player look at the cone before and after.</summary>
    const float LookBefore = 0.35f, LookAfter = 1.3f;

    /// <summary>Gifts are shown beside the cone, as a share of a wide page, or above it in an upright one; lower for each scoop that isn't there yet.</summary>
    const float Beside = 0.29f, Above = 450, Scoop = 31;

    float _usualSize;

    public IceCreamCone cone;
    public Text count;

    /// <summary>Where gifts come out, and round which place they are shown.</summary>
    public SceneObject rewardPivot, targetTrans, continueText;

    public override IEnumerator Show()
    {
        if (ActivityManager.Find<FoodTruckActivityController>() is not { } van) yield break;
        var scoops = van.GetUserModel().foodCount;
        _usualSize = cone.Object.LocalScale.X;
        cone.Show(scoops - 1);
        count.Content = $"{scoops - 1}/{FoodTruckActivityController.MAX_FOOD_COUNT}";
        SoundManager.PlayIceCreanDrop();
        yield return Wait.Seconds(LookBefore);
        cone.Drop(scoops);
        yield return Wait.Until(() => !cone.IsFalling);
        count.Content = $"{scoops}/{FoodTruckActivityController.MAX_FOOD_COUNT}";
        if (scoops == FoodTruckActivityController.MAX_FOOD_COUNT) yield return FillPage();
        if (van.currAwards.Count == 0) yield return WaitForClick(LookAfter);
        else yield return ShowReward(van);
    }

    /// <summary>None is taller.</summary>
    IEnumerator FillPage()
    {
        const float seconds = 0.5f;
        var (page, margin) = (Object.GetInParents<UILevelReward>()!.Object, Screen.Landscape ? 40 : 170);
        var top = Object.ToLocal(page.ToWorld(new(0, page.Rect!.Height / 2 - margin, 0))).Y;
        var size = (top - cone.Object.LocalPosition.Y) / cone.Object.Rect!.Height;
        SoundManager.TargetCompleted();
        cone.Object.RunActions(new WqScaleTo(seconds, size * 1.04f), new WqScaleTo(seconds / 2, size));
        yield return Wait.Seconds(seconds);
        yield return WaitForClick(LookAfter);
    }

    IEnumerator ShowReward(FoodTruckActivityController van)
    {
        const float flight = 1.1f;
        SoundManager.PlayIceCreanRewardFlyIn();
        var lower = (FoodTruckActivityController.MAX_FOOD_COUNT - van.GetUserModel().foodCount) * Scoop;
        if (Screen.Landscape) targetTrans.LocalPosition = new(MiscUtils.ScreenResolution.X * Beside, -lower / 2, 0);
        else
        {
            targetTrans.LocalPosition = new(0, Above - lower, 0);
            cone.Object.RunAction(new WqScaleTo(flight / 2, _usualSize));
        }
        var areThere = false;
        var icons = MiscUtils.CreateGiftRewards(van.currAwards, rewardPivot, targetTrans, () => areThere = true);
        yield return Wait.Until(() => areThere);
        continueText.SetActive(true);
        yield return WaitForClick();
        continueText.SetActive(false);
        van.ClearDelayInfos();
        var flying = 0;
        foreach (var icon in icons)
            if (icon.GetInChildren<FlyProp>(true) is { } prop)
            {
                flying++;
                prop.Fly(() => icon.Alive()?.SetActive(false), () => flying--);
            }
        yield return Wait.Until(() => flying == 0);
    }
}

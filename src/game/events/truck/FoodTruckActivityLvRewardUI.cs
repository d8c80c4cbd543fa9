using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>After a won level a scoop falls onto the cone, and maybe there is a gift in it.</summary>
public sealed class FoodTruckActivityLvRewardUI : ActivityLvRewardUI
{
    /// <summary>Lets the player look at the cone before and after.</summary>
    const float LookBefore = 0.35f, LookAfter = 1.3f;

    /// <summary>How high the cone may be below its gifts.</summary>
    const float RoomBelow = 228;

    public IceCreamCone cone;
    public Text count;

    /// <summary>Where gifts come out, and round which place they are shown.</summary>
    public SceneObject rewardPivot, targetTrans, continueText;

    public override IEnumerator Show()
    {
        if (ActivityManager.Find<FoodTruckActivityController>() is not { } van) yield break;
        var scoops = van.GetUserModel().foodCount;
        cone.Show(scoops - 1);
        count.Content = $"{scoops - 1}/{FoodTruckActivityController.MAX_FOOD_COUNT}";
        SoundManager.PlayIceCreanDrop();
        yield return Wait.Seconds(LookBefore);
        cone.Drop(scoops);
        yield return Wait.Until(() => !cone.IsFalling);
        count.Content = $"{scoops}/{FoodTruckActivityController.MAX_FOOD_COUNT}";
        if (van.currAwards.Count == 0) yield return WaitForClick(LookAfter);
        else yield return ShowReward(van);
    }

    IEnumerator ShowReward(FoodTruckActivityController van)
    {
        const float flight = 1.1f;
        SoundManager.PlayIceCreanRewardFlyIn();
        MakeRoom(van.GetUserModel().foodCount, flight / 2);
        var areThere = false;
        var icons = MiscUtils.CreateGiftRewards(van.currAwards, rewardPivot, targetTrans, () => areThere = true);
        yield return Wait.Until(() => areThere);
        continueText.SetActive(true);
        yield return WaitForClick();
        continueText.SetActive(false);
        van.ClearDelayInfos();
        foreach (var icon in icons) icon.GetInChildren<FlyProp>(true)?.Fly(() => icon.Alive()?.SetActive(false), null);
        yield return Wait.Seconds(flight);
    }

    /// <summary>The gifts are shown above the cone, which stays where it stands.</summary>
    void MakeRoom(int scoops, float seconds)
    {
        var (middle, scale) = (cone.Object.Rect!.Height / 2, cone.Object.LocalScale.Y);
        var size = MathF.Min(scale, RoomBelow / (middle + cone.TopOf(scoops)));
        cone.Object.RunAction(new WqSpawn(new WqMoveTo(seconds, new(0, (size - scale) * middle, 0)), new WqScaleTo(seconds, size, size, 1)));
    }
}

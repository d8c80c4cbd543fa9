/*
 * Decorates the start box with the badge of the winning streak and the player's toy car.
 * ShowEvents runs each time the box is filled, after LevelId and IsRetry are settled, since both
 * decide what appears and where. The box can be shown again with earlier decorations still on it,
 * so each is first looked up by name and then reused, hidden, moved or destroyed.
 */
using System.Globalization;

namespace Brisklume;

// What live events add to the box.
public sealed partial class LevelStart
{
    const string Events = "Assets/Art/AbResources/Activity/", Streak = Events + "DailyEventLuckyStreak/LuckyStreak_";
    const string StreakName = "luckyStreakUI", CarName = "deco", CarPlace = "Face/ToyCarContainer";

    void ShowEvents()
    {
        var counts = Game.GetLevelStatus(LevelId).IsMainOrBonusLevel;
        ShowStreak(counts);
        ShowCar(counts);
    }

    /// <summary>How many levels the player has won in a row.</summary>
    void ShowStreak(bool counts)
    {
        var badge = panel.Find(StreakName);
        if (ActivityManager.Find<LuckyStreakActivityController>() is not { } streaks || streaks.GetActivityStatus() != ActivityStatus.Started)
        {
            // Once the event isn't running the badge is destroyed; while it runs, a streak of zero
            // or a level that doesn't count merely hides it.
            badge?.DestroyNow();
            return;
        }
        var wins = streaks.GetStreakCount(false);
        if (counts && wins > 0 && badge == null) badge = Put(Streak + "StartBox.prefab", StreakName, panel);
        badge?.SetActive(counts && wins > 0);
        if (badge is not { ActiveSelf: true }) return;
        badge.Find<Image>("GradeIcon")?.Picture = Assets.Find<Picture>(LuckyStreakActivityController.GradeIcon(wins));
        badge.Find<Text>("info/Text")?.Content = LangConfig.Current.GetLangByKey("DailyEvent_Streak_Icon_Common") + wins.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>The player's toy car waits on the button that leads into the level.</summary>
    void ShowCar(bool counts)
    {
        // An earlier showing may have left the car on either button, so both are searched.
        var car = buttonPlay.Object.Find($"{CarPlace}/{CarName}") ?? buttonRetry.Object.Find($"{CarPlace}/{CarName}");
        if (!counts || ActivityManager.Find<ToyCarRacingActivityController>() is not { } race || !race.GetIsCanShowLvBtnDeco())
        {
            car?.DestroyNow();
            return;
        }
        var place = (IsRetry ? buttonRetry : buttonPlay).Object.Find(CarPlace);
        // Play and retry take turns between showings, so an existing car moves to the button now
        // in use.
        if (car == null) car = Put(Events + "DailyEventToyCar/ToyCarLvDecoIcon.prefab", CarName, place);
        else car.SetParent(place, keepWorld: false);
        car?.Get<Image>()?.Picture = Assets.Find<Picture>(race.LvBtnPicture);
    }

    /// <summary>
    /// The name given here is what the next showing searches for; without it a second copy would be
    /// made. Null when the template can't be instantiated.
    /// </summary>
    static SceneObject? Put(string template, string name, SceneObject? place)
    {
        if (AssetUtility.InstantiatePrefab(template) is not { } made) return null;
        made.Name = name;
        made.SetParent(place, keepWorld: false);
        return made;
    }
}

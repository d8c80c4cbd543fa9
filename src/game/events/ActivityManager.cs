using WqKit;

namespace Brisklume;

/// <summary>Kinds of live events, by the names that their settings use.</summary>
public enum ActivityType
{
    Undefined, EasterDay, DailyEvent_FoodTruck_A, DailyEvent_SaveMoney, DailyEvent_Balloon_A, DailyEvent_LuckyStreak, Summer_Event_A, DailyEvent_Ducks,
    feature_promotion_amazon, Apple_Feature_0801, ToyCarEvent,
}

[Unbuilt("live events")]
public sealed class ActivityManager : Singleton<ActivityManager>
{
    /// <summary>The events that are running.</summary>
    internal readonly Dictionary<ActivityType, object> controllers = [];

    /// <summary>The game has started: events may begin.</summary>
    public void OnGameInited() { }

    /// <summary>The player has begun a level.</summary>
    public void OnLevelStart()
    {
        foreach (var controller in controllers.Values.OfType<ActivityController>().ToArray()) new Action(controller.OnLevelStart).Tell();
    }

    /// <summary>The record of a level that belongs to an event; none while no event is running.</summary>
    public LevelStatus? GetLevelStatus(int level) => null;

    /// <summary>Whether such an event is running and shows in levels what it collects.</summary>
    public bool GetIsShowAwardsInLevel(ActivityType type) => GetController<ActivityController>(type, false)?.GetIsShowAwardsInLevel() == true;

    /// <summary>Those that the game server knows, and what it tells about them.</summary>
    public void OnResponseActivityList(WqJSONObject? list) { }
    public void UpdateActivitiesInfo(WqJSONObject? list, long serverTime) { }

    public T? GetController<T>(ActivityType type, bool create) where T : class => controllers.GetValueOrDefault(type) as T;

    /// <summary>The running event's current level, -1 without one.</summary>
    public int GetLevelId(LevelGroupType type) => -1;
}

[Unbuilt("what the player reached in live events")]
public sealed class ActivityUserDataModel : CarriedDataModel
{
    public override string GetMainKey() => "activityData";
}

using WqKit;

namespace Brisklume;

public sealed partial class ActivityManager
{
    /// <summary>Who runs each kind of event.</summary>
    static readonly Dictionary<ActivityType, Func<ActivityController>> Kinds = new()
    {
        [ActivityType.DailyEvent_Balloon_A] = static () => new BalloonActivityController(),
        [ActivityType.DailyEvent_Ducks] = static () => new FindDucksActivityController(),
        [ActivityType.ToyCarEvent] = static () => new ToyCarRacingActivityController(),
        [ActivityType.EasterDay] = static () => new EasterDayActivityController(),
        [ActivityType.DailyEvent_LuckyStreak] = static () => new LuckyStreakActivityController(),
        [ActivityType.DailyEvent_SaveMoney] = static () => new SaveMoneyActivityController(),
        [ActivityType.Summer_Event_A] = static () => new BeachActivityController(),
        [ActivityType.DailyEvent_FoodTruck_A] = static () => new FoodTruckActivityController(),
        [ActivityType.Apple_Feature_0801] = static () => new IOSFeaturePromotionController(ActivityType.Apple_Feature_0801),
        [ActivityType.feature_promotion_amazon] = static () => new IOSFeaturePromotionController(ActivityType.feature_promotion_amazon),
    };

    /// <summary>A new one, for whoever wants to know what it needs.</summary>
    public static ActivityController? Make(ActivityType type) => Kinds.GetValueOrDefault(type)?.Invoke();

    /// <summary>The letters that come the day after.</summary>
    [RowOf("localMails")]
    static readonly Dictionary<ActivityType, string> Letters = new()
    {
        [ActivityType.DailyEvent_FoodTruck_A] = "Localmail_FoodTruck",
        [ActivityType.DailyEvent_Balloon_A] = "Localmail_Balloon",
    };

    /// <summary>Who has got a scoop, or has flown along. The others get none.</summary>
    static bool HasTakenPart(WqJSONObject reached) =>
        reached.GetInt(nameof(FoodTruckActivityUserModel.foodCount), 0) > 0 || reached.GetBool(nameof(BalloonActivityUserModel.hasGotBaseAwards), false);
}

namespace Brisklume;

/// <summary>Kinds of live events, by the names that their settings use.</summary>
public enum ActivityType
{
    Undefined, EasterDay, DailyEvent_FoodTruck_A, DailyEvent_SaveMoney, DailyEvent_Balloon_A, DailyEvent_LuckyStreak, Summer_Event_A, DailyEvent_Ducks,
    feature_promotion_amazon, Apple_Feature_0801, ToyCarEvent,
}

/// <summary>Opened: it may begin as soon as the player is ready for it.</summary>
public enum ActivityStatus { Closed, Opened, Started, Completed, TimeUp }

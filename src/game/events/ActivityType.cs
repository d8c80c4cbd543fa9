namespace Brisklume;

/// <summary>Kinds of live events, by the names that their settings use.</summary>
public enum ActivityType
{
    Undefined, EasterDay, DailyEvent_FoodTruck_A, DailyEvent_SaveMoney, DailyEvent_Balloon_A, DailyEvent_LuckyStreak, Summer_Event_A, DailyEvent_Ducks,
    feature_promotion_amazon, Apple_Feature_0801, ToyCarEvent,
}

/// <summary>Where a live event stands. Ending: it is over, but the player hasn't seen that yet.</summary>
public enum ActivityPhase { ToCome, On, Ending, Over }

/// <summary>Opened: it may begin as soon as the player is ready for it.</summary>
public enum ActivityStatus { Closed, Opened, Started, Completed, TimeUp }

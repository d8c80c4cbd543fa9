namespace Brisklume;

/// <summary>Kinds of live events, by the names that their settings use. A new one gets the next number, and keeps it.</summary>
public enum ActivityType
{
    Undefined = 0, EasterDay = 1, DailyEvent_FoodTruck_A = 2, DailyEvent_SaveMoney = 3, DailyEvent_Balloon_A = 4, DailyEvent_LuckyStreak = 5, Summer_Event_A = 6,
    DailyEvent_Ducks = 7, feature_promotion_amazon = 8, Apple_Feature_0801 = 9, ToyCarEvent = 10,
}

/// <summary>Where a live event stands. Ending: it is over, but the player hasn't seen that yet.</summary>
public enum ActivityPhase { ToCome, On, Ending, Over }

/// <summary>Opened: it may begin as soon as the player is ready for it.</summary>
public enum ActivityStatus { Closed, Opened, Started, Completed, TimeUp }

namespace Brisklume;

public enum ActivityStatus { Closed, Opened, Started, Completed, TimeUp }

/// <summary>A live event, as levels and boxes know it.</summary>
[Unbuilt("what all live events have in common")]
public abstract class ActivityController
{
    /// <summary>Its pictures have been downloaded.</summary>
    public virtual bool IsResReady => false;

    public virtual ActivityStatus GetActivityStatus() => ActivityStatus.Closed;

    /// <summary>Something is collected for it in levels.</summary>
    public virtual bool GetIsShowAwardsInLevel() => false;

    /// <summary>It decorates the buttons that lead into a level.</summary>
    public virtual bool GetIsCanShowLvBtnDeco() => false;

    public virtual void OnLevelStart() { }
}

[Unbuilt("gifts for levels that are won in a row")]
public class LuckyStreakActivityController : ActivityController
{
    /// <param name="playingLevel">As it was before the level that is being played.</param>
    public virtual int GetStreakCount(bool playingLevel) => 0;
}

[Unbuilt("the toy-car race")]
public class ToyCarRacingActivityController : ActivityController
{
    /// <summary>The car that the player has chosen.</summary>
    public virtual int carId => 0;
}

[Unbuilt("the beach party")]
public class BeachActivityController : ActivityController
{
    /// <summary>How far the player has come: stages, and levels won in this one.</summary>
    public virtual int period => 0;
    public virtual int winCount => 0;
}

[Unbuilt("the piggy bank")]
public abstract class SaveMoneyActivityController : ActivityController
{
    /// <summary>The product that breaks it, and the pack of coins that stands beside it in the shop.</summary>
    public const string IAP_KEY = "com.quenlark.brisklume.savingpot499", IAP_KEY_TARGET = "com.quenlark.brisklume.coinpackage499";

    /// <summary>None while there is no such event.</summary>
    public static SaveMoneyActivityController? Current =>
        ActivityManager.Instance?.GetController<SaveMoneyActivityController>(ActivityType.DailyEvent_SaveMoney, false);

    /// <summary>The coins that have been saved in it.</summary>
    public abstract IReadOnlyList<SystemAwardItem> AwardItems { get; }
}

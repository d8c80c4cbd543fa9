/*
 * Conditions that are set up through public fields and answered by IsSatisfy from the state of a
 * player model. The numeric ones hand a value of the model, a CompareType and a limit to the
 * shared Compare; the others compare a status, map or flag directly. Without a user the answer is
 * false, except for the letters, which don't depend on the model. The condition for videos also
 * changes state when it holds, so asking it is not a mere look.
 */
namespace Brisklume;

public enum CompareType { Equal, NotEqual, Less, LessEqual, Greater, GreaterEqual }

public enum SkinStatusType { Lock, Unlock, Own, Current }

/// <summary>Something that must hold for the player before a lesson begins. It stands beside the trigger of the lesson.</summary>
public class UserModelCondition : Component
{
    public virtual bool IsSatisfy(UserModel? user) => user != null;

    /// <summary>
    /// The value of the player stands on the left: with Less and a limit of 5, a value of 4 holds
    /// and 5 doesn't. GreaterEqual has no arm of its own and is served by the last one.
    /// </summary>
    protected static bool Compare(int value, CompareType type, int with) => type switch
    {
        CompareType.Equal => value == with,
        CompareType.NotEqual => value != with,
        CompareType.Less => value < with,
        CompareType.LessEqual => value <= with,
        CompareType.Greater => value > with,
        _ => value >= with,
    };
}

/// <summary>The highest level passed.</summary>
public sealed class UserModelConditionLevel : UserModelCondition
{
    public int level;
    public CompareType compareType;

    /// <summary>
    /// CurrMaxLevel leaves out a level that is still being tried: at level 12, not yet passed, it
    /// is 11.
    /// </summary>
    public override bool IsSatisfy(UserModel? user) => user != null && Compare(user.CurrMaxLevel, compareType, level);
}

public sealed class UserModelConditionStar : UserModelCondition
{
    public int num;
    public CompareType compareType;

    public override bool IsSatisfy(UserModel? user) => user != null && Compare(user.StarInfo.Star, compareType, num);
}

public sealed class UserModelConditionEnergy : UserModelCondition
{
    public int num;
    public CompareType compareType;

    public override bool IsSatisfy(UserModel? user) => user != null && Compare(user.EnergyStatus.Energy, compareType, num);
}

/// <summary>The count of a booster.</summary>
public sealed class UserModelConditionStartProp : UserModelCondition
{
    public StartPropType type;
    public int num;
    public CompareType compareType;

    public override bool IsSatisfy(UserModel? user) => user != null && Compare(user.GetStartProp(type), compareType, num);
}

public sealed class UserModelConditionSkin : UserModelCondition
{
    public string id = "";
    public int index;
    public SkinStatusType status;

    /// <summary>
    /// Lock takes the last arm and is the exact opposite of Unlock. Own and Current ask the status
    /// of the thing instead.
    /// </summary>
    public override bool IsSatisfy(UserModel? user) => user != null && status switch
    {
        SkinStatusType.Own => user.GetSkinStatus(id).IsOwnSkin(index),
        SkinStatusType.Current => user.GetSkinStatus(id).CurrSkin == index,
        SkinStatusType.Unlock => !user.IsLockSkin(id, index),
        _ => user.IsLockSkin(id, index),
    };
}

public sealed class UserModelConditionTask : UserModelCondition
{
    public string task = "";
    public TaskStatus status;

    public override bool IsSatisfy(UserModel? user) => user?.GetTaskInfo(task).Status == status;
}

/// <summary>Somebody works on the task, and isn't done yet.</summary>
public sealed class UserModelConditionBuilding : UserModelCondition
{
    public string task = "";

    /// <summary>
    /// Both are needed: the status can still be Build when no time is left.
    /// </summary>
    public override bool IsSatisfy(UserModel? user) => user?.GetTaskInfo(task) is { Status: TaskStatus.Build } info && info.GetTimeLeft() > 0;
}

/// <summary>There are letters, and the letter box is open.</summary>
public sealed class UserModelConditionMail : UserModelCondition
{
    /// <summary>
    /// Reads the shared mail manager and not the user, so it can hold even when the user is null.
    /// </summary>
    public override bool IsSatisfy(UserModel? user) => MailManager.current is { MailCount: > 0 } mails && mails.IsUnLock();
}

/// <summary>The map that the player is on.</summary>
public sealed class UserModelConditionMap : UserModelCondition
{
    public MapType map;

    public override bool IsSatisfy(UserModel? user) => user?.CurrentMap == map;
}

/// <summary>Whether another lesson was taken.</summary>
public sealed class UserModelConditionTutorialId : UserModelCondition
{
    public int id;
    public bool completed;

    /// <summary>
    /// A null user gives null, which equals neither true nor false, so the condition fails even
    /// where completed is false.
    /// </summary>
    public override bool IsSatisfy(UserModel? user) => user?.IsCompletedTutorialId(id) == completed;
}

/// <summary>The list of tasks begins to offer videos. When it does, its button shows at once.</summary>
public sealed class UserModelConditionLevelVideoAds : UserModelCondition
{
    public override bool IsSatisfy(UserModel? user)
    {
        // The pattern also turns away a null user. The next level must match exactly: with an
        // unlock level of 20 this holds only while 19 is the highest level passed.
        if (user is not { adsPaid: false } || user.CurrMaxLevel + 1 != VideoAdsConfig.Current.taskUnlockLevel) return false;
        user.taskLastAndNewState.ClearTaskLastAndNewState();
        // The assignment is the result too: it sets the flag and returns true.
        return AdsButtonTask.forceShow = true;
    }
}

namespace Brisklume;

public sealed class LuckyStreakActivityUserModel : ActivityUserModel
{
    /// <summary>Levels won in a row: none while one is being played, for it is at stake then.</summary>
    public int streakCount;

    /// <summary>How many it were before the last level.</summary>
    public int lastStreakCount;

    protected override void Members(SavedMembers members)
    {
        base.Members(members);
        members.Is(nameof(streakCount), ref streakCount);
        members.Is(nameof(lastStreakCount), ref lastStreakCount);
    }
}

namespace Brisklume;

public sealed class FindDucksActivityUserModel : ActivityUserModel
{
    /// <summary>Ducklings that are back with their mother, and those that are still on their way there.</summary>
    public int ducksCount, ducksCache;

    /// <summary>How often five of them have brought something.</summary>
    public int awardReceivedCount;

    /// <summary>When they hid last, in UTC seconds, and how many have come back since that day began.</summary>
    public long lastPutDucksTime;
    public int ducksCountOneDay;

    /// <summary>The player has begun a level during the event.</summary>
    public bool isOncePlayedLevel;

    /// <summary>He knows that no more will come on this day.</summary>
    public bool hasAlertedMaxDuckCount;

    protected override void Members(SavedMembers members)
    {
        base.Members(members);
        members.Is(nameof(ducksCount), ref ducksCount);
        members.Is(nameof(ducksCache), ref ducksCache);
        members.Is(nameof(awardReceivedCount), ref awardReceivedCount);
        members.Is(nameof(lastPutDucksTime), ref lastPutDucksTime);
        members.Is(nameof(isOncePlayedLevel), ref isOncePlayedLevel);
        members.Is(nameof(ducksCountOneDay), ref ducksCountOneDay);
        members.Is(nameof(hasAlertedMaxDuckCount), ref hasAlertedMaxDuckCount);
    }

    /// <summary>Those that count for the next gift.</summary>
    public int DucksInNest => ducksCount - awardReceivedCount * FindDucksActivityController.REWARD_DUCK_COUNT;
}

using WqKit;

namespace Brisklume;

/// <summary>One live event, as the game server describes it. What this game doesn't know of it is kept.</summary>
public sealed class ActivityConfig
{
    readonly WqJSONObject _data;

    /// <summary>The name of its <see cref="ActivityType"/>, and the number of this one among all that there ever are.</summary>
    public string Type = "";
    public int Id;

    /// <summary>Undefined for a name that isn't exactly one of them.</summary>
    public ActivityType Kind => Enum.TryParse(Type, out ActivityType kind) && $"{kind}" == Type ? kind : ActivityType.Undefined;

    /// <summary>In UTC seconds; it doesn't begin any more when it would close.</summary>
    public long OpenTime, CloseTime;

    /// <summary>Minutes from when the player met it; below 0 it goes on until it closes.</summary>
    public int Duration;

    /// <summary>The level that the player must have won, and the tasks that must be finished.</summary>
    public int Level;
    public string[] Tasks = [];

    public WqJSONObject? Furnitures;

    /// <summary>Whom the player meets in it, and what is learnt about them.</summary>
    public string[] UnlockCharacters = [], UnlockFunFacts = [];

    /// <summary>
    /// Where it stands by a clock. Nothing else decides that, and it is decided anew each time: a clock that was wrong for a while has neither ended what is on nor
    /// brought back what has been paid.
    /// </summary>
    public ActivityPhase PhaseAt(long now, ActivityUserModel reached)
    {
        if (!reached.IsSettled)
        {
            if (now < OpenTime) return ActivityPhase.ToCome;
            if (reached.startTime == 0 ? now < CloseTime : TimeLeft(now, reached) > 0) return ActivityPhase.On;
        }
        return reached.startTime == 0 || reached.HasSeenEnd ? ActivityPhase.Over : ActivityPhase.Ending;
    }

    /// <summary>Seconds that it still goes on for somebody who has met it. One with a duration gets no longer when he sets his clock back.</summary>
    public double TimeLeft(long now, ActivityUserModel reached) =>
        Duration < 0 ? CloseTime - now : Math.Min(reached.timeLeft, reached.startTime + Duration * 60L - Math.Max(now, reached.lastRefreshTime));

    public ActivityConfig(WqJSONObject json) => Members(SavedMembers.Read(_data = json));

    public WqJSONObject SerializeToJson()
    {
        Members(SavedMembers.Write(_data));
        return _data;
    }

    void Members(SavedMembers members)
    {
        members.Is("activityID", ref Id);
        members.Is("type", ref Type);
        members.Is("level", ref Level);
        members.Is("startAt", ref OpenTime);
        members.Is("endAt", ref CloseTime);
        members.Is("duration", ref Duration);
        members.Is("furniture", ref Furnitures);
        members.Is("task", ref Tasks);
        members.Is("unlockCharacters", ref UnlockCharacters);
        members.Is("unlockFunFacts", ref UnlockFunFacts);
    }
}

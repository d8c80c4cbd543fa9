using WqKit;

namespace Brisklume;

/// <summary>One live event, as the game server describes it. What this game doesn't know of it is kept.</summary>
public sealed class ActivityConfig
{
    WqJSONObject _data = WqJSONObject.CreateDict();

    /// <summary>The name of its <see cref="ActivityType"/>, and the number of this one among all that there ever are.</summary>
    public string Type = "";
    public int Id;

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

    public void DeserializeFromJson(WqJSONObject json) => Members(SavedMembers.Read(_data = json));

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

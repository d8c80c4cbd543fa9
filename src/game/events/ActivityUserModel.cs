using WqKit;

namespace Brisklume;

/// <summary>What is saved of a live event. Each event adds its own to <see cref="Members"/>.</summary>
public class ActivityUserModel
{
    WqJSONObject _data = WqJSONObject.CreateDict();

    /// <summary>When the player met it, in UTC seconds; 0 before.</summary>
    public long startTime;

    /// <summary>Seconds that it still goes on, and until when they have been counted.</summary>
    public double timeLeft;
    public long lastRefreshTime;

    /// <summary>Over for good; its goal was reached.</summary>
    public bool isClosed, isCompleted;

    /// <summary>The scene with which it opens has begun and ended; that with which it ends has begun, or isn't needed.</summary>
    public bool isOpenCutsceneTriggered, isOpenCutsceneFinished, isCloseCutsceneFinished;

    public bool hasSentMail;

    /// <summary>It never goes on again, whatever a clock says: its last prize has been given, or the server has taken it back.</summary>
    public bool isSettled;

    /// <summary>It is over, and the player knows what that has brought him, or doesn't yet.</summary>
    public bool HasSeenEnd => isClosed && isCloseCutsceneFinished;
    public bool HasUnseenEnd => isClosed && !isCloseCutsceneFinished;

    /// <summary>Also whoever has reached the goal has had all of it.</summary>
    public bool IsSettled => isClosed && (isSettled || isCompleted);

    protected virtual void Members(SavedMembers members)
    {
        members.Is(nameof(startTime), ref startTime);
        members.Is(nameof(timeLeft), ref timeLeft);
        members.Is(nameof(lastRefreshTime), ref lastRefreshTime);
        members.Is(nameof(isClosed), ref isClosed);
        members.Is(nameof(isCompleted), ref isCompleted);
        members.Is(nameof(isOpenCutsceneTriggered), ref isOpenCutsceneTriggered);
        members.Is(nameof(isOpenCutsceneFinished), ref isOpenCutsceneFinished);
        members.Is(nameof(isCloseCutsceneFinished), ref isCloseCutsceneFinished);
        members.Is(nameof(hasSentMail), ref hasSentMail);
        // Older saves don't say it.
        members.Is(nameof(isSettled), ref isSettled, fallback: HasSeenEnd);
    }

    /// <param name="json">None for an event that the player meets for the first time.</param>
    public void DeserializeFromJson(WqJSONObject? json) => Members(SavedMembers.Read(_data = json is { isDict: true } ? json : WqJSONObject.CreateDict()));

    public WqJSONObject SerializeToJson()
    {
        Members(SavedMembers.Write(_data));
        return _data;
    }

    public void Reset() => DeserializeFromJson(null);
}

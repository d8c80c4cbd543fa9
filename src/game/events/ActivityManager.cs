using WqKit;

namespace Brisklume;

[Unbuilt("live events")]
public sealed class ActivityManager : Singleton<ActivityManager>
{
    /// <summary>The game has started: events may begin.</summary>
    public void OnGameInited() { }

    /// <summary>The record of a level that belongs to an event; none while no event is running.</summary>
    public LevelStatus? GetLevelStatus(int level) => null;

    /// <summary>The running event's current level, -1 without one.</summary>
    public int GetLevelId(LevelGroupType type) => -1;
}

[Unbuilt("what the player reached in live events")]
public sealed class ActivityUserDataModel : CarriedDataModel
{
    public override string GetMainKey() => "activityData";
}

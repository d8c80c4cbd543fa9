namespace Brisklume;

public enum LevelGroupType { Main, Bonus, BeachActivity, Other }

/// <summary>Progress in one group of levels: the level that the player is on, and how it went.</summary>
[Unbuilt("its own section of the save, and the tests for main, bonus and event levels")]
public sealed class LevelStatus(UserModel user, int level, LevelGroupType type)
{
    public UserModel User => user;
    public LevelGroupType type { get; } = type;
    public int level { get; set; } = level;
    public bool isPass { get; set; }

    /// <summary>Whether the level that was just left was won.</summary>
    public bool IsLastPass { get; set; }
    public int playCount { get; set; }
    public long playTimeInSeconds { get; set; }

    public void Reset(int newLevel) => (level, isPass, playCount, playTimeInSeconds) = (newLevel, false, 0, 0);
}

using WqKit;

namespace Brisklume;

public enum LevelGroupType { Main, Bonus, BeachActivity, Other }

/// <summary>Progress in one group of levels: the level that the player is on, and how it went.</summary>
public sealed class LevelStatus(UserModel user, int level, LevelGroupType type)
{
    bool _isPass;

    public LevelGroupType type { get; } = type;
    public int Level { get; private set; } = level;

    public bool IsPass
    {
        get => _isPass;
        set
        {
            _isPass = value;
            user.MarkChanged();
            user.Tell(nameof(ModelPropKey.UserLevel));
        }
    }

    /// <summary>Whether the level that was just left was won.</summary>
    public bool IsLastPass { get; set; }
    public int PlayCount { get; set; }

    /// <summary>Seconds.</summary>
    public long PlayTime { get; set; }

    public bool IsMainLevel => type == LevelGroupType.Main;
    public bool IsBonusLevel => type == LevelGroupType.Bonus;
    public bool IsMainOrBonusLevel => IsMainLevel || IsBonusLevel;
    public bool IsBeachActivityLevel => type == LevelGroupType.BeachActivity;

    public void Reset(int newLevel)
    {
        (Level, _isPass, PlayCount, PlayTime) = (newLevel, false, 0, 0);
        user.Tell(nameof(ModelPropKey.UserLevel));
    }

    /// <summary>A level that is won is saved as the next one.</summary>
    public WqJSONObject SerializeToJson(UserDataSerializeType to)
    {
        var json = WqJSONObject.CreateDict();
        json.Add("level", Level + (_isPass ? 1 : 0));
        json.Add("playCount", PlayCount);
        if (to != UserDataSerializeType.ServerFull) json.Add("playTime", PlayTime);
        return json;
    }

    public void DeserializeFromJson(WqJSONObject json, UserDataDeserializeType from)
    {
        // No main level has a lower number, so there would be nothing to play.
        if (Math.Max(json.GetInt("level", 1), IsMainLevel ? 1 : int.MinValue) is var saved && saved != Level) Reset(saved);
        PlayCount = json.GetInt("playCount", PlayCount);
        PlayTime = json.GetLong("playTime", PlayTime);
    }
}

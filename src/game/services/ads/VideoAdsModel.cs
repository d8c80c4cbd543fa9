using WqKit;

namespace Brisklume;

/// <summary>How many films the player may still watch, and when there are new ones. Times are UTC seconds.</summary>
public sealed class VideoAdsModel(UserModel user)
{
    const long NotSet = int.MaxValue;

    /// <summary>Until then a new player is left alone; 0 once that is over.</summary>
    public long nextUnlockTimeGlobal { get; private set; } = NotSet;

    /// <summary>What is left until the next time, all together and at each place.</summary>
    public int remainCountTotal = -1, remainCountTask = -1, remainCountEnergy = -1, remainCountBuildingSpeedUp = -1, remainCountLevelWin = -1;

    /// <summary>When all can be watched again; not above 0 before the first is offered.</summary>
    public long nextResetTimeTotal { get; private set; } = -1;

    /// <summary>When there are moves for a film again.</summary>
    public long nextResetTimeAdd5 { get; private set; } = -1;
    public bool IsAdd5Cooling => nextResetTimeAdd5 > Now;

    /// <summary>Kept for older versions of the game.</summary>
    long _nextResetTimeDoubleLevelWinCoins = -1;

    /// <summary>The player's group, for life.</summary>
    public int adsConfigIndex { get; private set; }

    static VideoAdsConfig Config => VideoAdsConfig.Current;
    static long Now => TimeUtil.GetUTCTimestamp(true);

    /// <summary>By the last digit of the installation's number.</summary>
    public void RandomAdsConfigIndex()
    {
        if (!user.CurrUser || CommonConfig.VideoAdsNewPlayerGroups is not { Count: > 0 } groups) return;
        var digit = Device.Id[^1];
        adsConfigIndex = Known(groups[(char.IsAsciiHexDigit(digit) ? Convert.ToInt32($"{digit}", 16) : 0) % groups.Count] - 1);
    }

    static int Known(int group) => group >= 0 && group < VideoAdsEnums.fileNames.Length ? group : 0;

    public void InitUnlockLimit()
    {
        if (nextUnlockTimeGlobal == NotSet) nextUnlockTimeGlobal = Now + Config.unlockDaysSeconds;
    }

    /// <summary>Whether the player is still new. A clock that was set back begins these days anew.</summary>
    public bool CheckUnlockLimit()
    {
        InitUnlockLimit();
        var (now, days) = (Now, Config.unlockDaysSeconds);
        if (now < nextUnlockTimeGlobal - days) nextUnlockTimeGlobal = now + days;
        else if (nextUnlockTimeGlobal < now) nextUnlockTimeGlobal = 0;
        return nextUnlockTimeGlobal != 0;
    }

    public void ResetRemainCounts()
    {
        var config = Config;
        (remainCountTotal, remainCountTask, remainCountEnergy, remainCountLevelWin, remainCountBuildingSpeedUp) =
            (config.totalShowCountMax, config.taskShowCountMax, config.energyShowCountMax, config.levelWinShowCountMax, config.buildingSpeedUpCountMax);
    }

    public void Reset()
    {
        ResetRemainCounts();
        _nextResetTimeDoubleLevelWinCoins = nextResetTimeAdd5 = nextResetTimeTotal = -1;
    }

    public void ResetTimeTotal() => nextResetTimeTotal = Now + Config.coldDownTimeSecs;
    public void ResetTimeAdd5() => nextResetTimeAdd5 = Now + Config.coldDownTimeSecs;
    void ResetTimeDoubleLevelWinCoins() => _nextResetTimeDoubleLevelWinCoins = Now + Config.coldDownTimeSecs;

    /// <summary>Called in every frame: once the time is up, there are new films. What lies too far ahead comes from a wrong clock.</summary>
    public void Refresh()
    {
        var now = Now;
        var latest = now + Config.coldDownTimeSecs;
        if (nextResetTimeTotal <= 0)
        {
            if (user.CurrMaxLevel + 1 >= Config.minUnlockLevel)
            {
                ResetTimeTotal();
                _nextResetTimeDoubleLevelWinCoins = nextResetTimeAdd5 = now;
            }
        }
        else if (nextResetTimeTotal < now)
        {
            ResetTimeTotal();
            ResetRemainCounts();
        }
        else if (latest < nextResetTimeTotal) ResetTimeTotal();
        if (latest < nextResetTimeAdd5) ResetTimeAdd5();
        if (latest < _nextResetTimeDoubleLevelWinCoins) ResetTimeDoubleLevelWinCoins();
    }

    // ---- saving

    public WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("remainCountTotal", remainCountTotal);
        json.Add("remainCountTask", remainCountTask);
        json.Add("remainCountEnergy", remainCountEnergy);
        json.Add("remainCountBuildingSpeedUp", remainCountBuildingSpeedUp);
        json.Add("remainCountLevelWin", remainCountLevelWin);
        json.Add("nextResetTimeDoubleLevelWinCoins", _nextResetTimeDoubleLevelWinCoins);
        json.Add("nextResetTimeAdd5", nextResetTimeAdd5);
        json.Add("nextResetTimeTotal", nextResetTimeTotal);
        json.Add("nextUnlockTimeGlobal", nextUnlockTimeGlobal);
        if (user.CurrUser) json.Add("adsConfigIndex", adsConfigIndex);
        return json;
    }

    public void DeserializeFromJson(WqJSONObject json)
    {
        remainCountTotal = json.GetInt("remainCountTotal", remainCountTotal);
        remainCountTask = json.GetInt("remainCountTask", remainCountTask);
        remainCountEnergy = json.GetInt("remainCountEnergy", remainCountEnergy);
        remainCountBuildingSpeedUp = json.GetInt("remainCountBuildingSpeedUp", remainCountBuildingSpeedUp);
        remainCountLevelWin = json.GetInt("remainCountLevelWin", remainCountLevelWin);
        _nextResetTimeDoubleLevelWinCoins = json.GetLong("nextResetTimeDoubleLevelWinCoins", _nextResetTimeDoubleLevelWinCoins);
        nextResetTimeAdd5 = json.GetLong("nextResetTimeAdd5", nextResetTimeAdd5);
        nextResetTimeTotal = json.GetLong("nextResetTimeTotal", nextResetTimeTotal);
        nextUnlockTimeGlobal = json.GetLong("nextUnlockTimeGlobal", 0);
        adsConfigIndex = Known(json.GetInt("adsConfigIndex", 0));
    }
}

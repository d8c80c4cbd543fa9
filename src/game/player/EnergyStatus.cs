using WqKit;

namespace Brisklume;

/// <summary>The player's lives. They come back one by one, also while the game is closed; for some time there may be no limit to them.</summary>
[Unbuilt("gains and spendings by their sources, and the tips about unlimited energy")]
public sealed class EnergyStatus(bool currUser)
{
    int _energy, _unLimitEnergyRemainTime;

    /// <summary>UTC seconds from which the next life counts, and up to which unlimited time was counted down.</summary>
    long _lastEnergyTime, _lastUnLimitEnergyTime;

    /// <summary>Seconds until the next life.</summary>
    public int lastEnergyCount { get; private set; }

    public bool IsFull => Energy >= CommonConfig.energyMax;

    public int Energy
    {
        get => _unLimitEnergyRemainTime > 0 ? CommonConfig.energyMax : _energy;
        set
        {
            var wasFull = IsFull;
            _energy = Math.Clamp(value, 0, CommonConfig.energyMax);
            if (wasFull && !IsFull) (_lastEnergyTime, lastEnergyCount) = (TimeUtil.GetUTCTimestamp(true), CommonConfig.recoverInterval);
            Tell();
        }
    }

    void Tell()
    {
        if (currUser) ModelBinder.OnPropChanged(nameof(ModelPropKey.UserEnergy), Energy, 0);
    }

    /// <summary>A new player's lives come with the first recovery.</summary>
    public void Reset() => (_energy, _unLimitEnergyRemainTime, _lastEnergyTime, _lastUnLimitEnergyTime, lastEnergyCount) = (0, 0, 0, 0, 0);

    /// <summary>Called in every frame; <paramref name="login"/> books the gain as made while away.</summary>
    public void RecoverLife(bool login)
    {
        var now = TimeUtil.GetUTCTimestamp(true);
        CountDownUnlimited(now);
        if (IsFull) return;
        var (since, interval) = (Math.Max(0, now - _lastEnergyTime), CommonConfig.recoverInterval);
        var (lives, rest) = interval > 0 ? Math.DivRem(since, interval) : (0, since);
        var count = (int)(interval - rest);
        if (lives > 0)
        {
            _lastEnergyTime = now - rest;
            Energy = (int)Math.Min(CommonConfig.energyMax, _energy + lives);
        }
        else if (count != lastEnergyCount) Tell();
        lastEnergyCount = count;
    }

    /// <summary>When the unlimited time is over, the player has all lives.</summary>
    void CountDownUnlimited(long now)
    {
        if (_unLimitEnergyRemainTime <= 0) return;
        var since = Math.Max(0, now - _lastUnLimitEnergyTime);
        _lastUnLimitEnergyTime = now;
        _unLimitEnergyRemainTime = (int)Math.Max(0, _unLimitEnergyRemainTime - since);
        if (_unLimitEnergyRemainTime == 0) Energy = CommonConfig.energyMax;
    }

    public WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("energy", _energy);
        json.Add("lastEnergyTime", $"{_lastEnergyTime}");
        json.Add("unLimitEnergyRemainTime", _unLimitEnergyRemainTime);
        json.Add("lastUnLimitEnergyTime", $"{_lastUnLimitEnergyTime}");
        return json;
    }

    /// <summary>Times that lie ahead of the clock count as now.</summary>
    public void DeserializeFromJson(WqJSONObject json)
    {
        _lastEnergyTime = TimeUtil.GetFixUTCTimestamp(json.GetLong("lastEnergyTime", _lastEnergyTime), true);
        _lastUnLimitEnergyTime = TimeUtil.GetFixUTCTimestamp(json.GetLong("lastUnLimitEnergyTime", _lastUnLimitEnergyTime), true);
        _unLimitEnergyRemainTime = Math.Max(0, json.GetInt("unLimitEnergyRemainTime", _unLimitEnergyRemainTime));
        _energy = Math.Clamp(json.GetInt("energy", _energy), 0, CommonConfig.energyMax);
    }
}

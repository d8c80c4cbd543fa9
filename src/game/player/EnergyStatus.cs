using WqKit;

namespace Brisklume;

/// <summary>Lives and seconds without a limit to them, as the counter at the top shows them.</summary>
public readonly record struct EnergyStruct(int num, int time);

/// <summary>The player's lives. They come back one by one, also while the game is closed; for some time there may be no limit to them.</summary>
public sealed class EnergyStatus(UserModel user)
{
    int _energy, _unLimitEnergyRemainTime;

    /// <summary>Unlimited seconds that were granted but don't run yet.</summary>
    int _cachedUnlimitedEnergyTime;

    /// <summary>UTC seconds from which the next life counts, and up to which unlimited time was counted down.</summary>
    long _lastEnergyTime, _lastUnLimitEnergyTime;

    /// <summary>UTC seconds up to which lives have come, by whatever clock: one that is set back and forth brings none twice.</summary>
    long _countedTime;

    /// <summary>The clock at the last look, and the real time then.</summary>
    (long Time, double Real) _seen;

    /// <summary>A clock that was further ahead was wrong, and nobody shall feel that when it has been put right.</summary>
    const long LongestMemory = 86400;

    public static int MaxEnergy => CommonConfig.energyMax;

    /// <summary>Seconds in which one life comes back.</summary>
    public static int MaxEnergyTime => CommonConfig.recoverInterval;

    /// <summary>Seconds until the next life.</summary>
    public int lastEnergyCount { get; private set; }

    /// <summary>Lives that came back while the player was away.</summary>
    public int OfflineEnergyRecover { get; set; }

    /// <summary>Unlimited lives were granted; the player still has to be told what they are.</summary>
    public bool HasShowUnLimitEnergyTips { get; set; }
    public bool NeedShowUnLimitEnergyTips { get; set; }

    public bool IsFull => Energy >= MaxEnergy;
    public bool IsUnLimitEnergy => _unLimitEnergyRemainTime > 0;

    /// <summary>The count without regard to unlimited time.</summary>
    public int RealEnegy => _energy;

    /// <summary>The first life that is missing starts the wait for the next one.</summary>
    public int Energy
    {
        get => IsUnLimitEnergy ? MaxEnergy : _energy;
        set
        {
            var wasFull = IsFull;
            _energy = Math.Clamp(value, 0, MaxEnergy);
            if (wasFull && !IsFull) (_lastEnergyTime, lastEnergyCount) = (TimeUtil.GetUTCTimestamp(true), MaxEnergyTime);
            user.Tell(nameof(ModelPropKey.UserEnergy));
        }
    }

    /// <summary>Seconds without a limit. Views are told by how many they change.</summary>
    public int UnLimitEnergyRemainTime
    {
        get => _unLimitEnergyRemainTime;
        set
        {
            var change = value - _unLimitEnergyRemainTime;
            _unLimitEnergyRemainTime = Math.Max(value, 0);
            user.Tell(nameof(ModelPropKey.UserUnlimitedEnergy), change);
        }
    }

    /// <summary>A new player's lives come with the first recovery.</summary>
    public void Reset()
    {
        (OfflineEnergyRecover, _cachedUnlimitedEnergyTime, HasShowUnLimitEnergyTips) = (0, 0, false);
        UnLimitEnergyRemainTime = 0;
        Energy = 0;
        (lastEnergyCount, _lastEnergyTime, _lastUnLimitEnergyTime, _countedTime, _seen) = (0, 0, 0, 0, default);
    }

    public void AddEnergy(int amount, TrackGotSource source, bool playSound)
    {
        Energy = Amounts.Add(Energy, amount);
        user.MarkChanged();
        if (user.CurrUser)
        {
            ScientificRevenueManager.NotifyIncrease(ScientificRevenueManager.referenceCodeEnergy, amount, source);
            Tracker.Track("gotEnergy", amount, source);
        }
        if (playSound) SoundManager.GainLife();
    }

    /// <summary>Unlimited lives cost nothing.</summary>
    public void ReduceEnergy(int amount)
    {
        if (IsUnLimitEnergy) return;
        if (user.CurrUser) ScientificRevenueManager.NotifyReduce(ScientificRevenueManager.referenceCodeEnergy, amount, TrackGotSource.PassLevel);
        Energy -= amount;
        user.MarkChanged();
    }

    public void FullEnergy() => AddEnergy(Math.Max(MaxEnergy - _energy, 0), TrackGotSource.Recharge, true);

    /// <summary>Grants unlimited seconds, which begin with <see cref="UpdateUnlimitedEnergyTime"/>.</summary>
    public void AddUnLimitTime(int seconds, TrackGotSource source)
    {
        if (seconds < 0)
        {
            UnLimitEnergyRemainTime += seconds;
            return;
        }
        if (user.CurrUser) Tracker.Track("gotUnlimitedEnergy", seconds, source);
        HasShowUnLimitEnergyTips = NeedShowUnLimitEnergyTips = true;
        _cachedUnlimitedEnergyTime = Amounts.Add(seconds, IsUnLimitEnergy ? _cachedUnlimitedEnergyTime : 0);
        user.MarkChanged();
    }

    public void UpdateUnlimitedEnergyTime(TrackGotSource source)
    {
        _lastUnLimitEnergyTime = TimeUtil.GetUTCTimestamp(true);
        UnLimitEnergyRemainTime = Amounts.Add(_unLimitEnergyRemainTime, _cachedUnlimitedEnergyTime);
        _cachedUnlimitedEnergyTime = 0;
    }

    /// <summary>Called in every frame; <paramref name="login"/> books the gain as made while away.</summary>
    public void RecoverLife(bool login)
    {
        var now = TimeUtil.GetUTCTimestamp(true);
        CountDownUnlimited(now);
        SkipCountedTime(now);
        if (IsFull) return;
        // A clock that was set back must not keep the player waiting until it has caught up.
        _lastEnergyTime = Math.Min(_lastEnergyTime, now);
        var (since, interval) = (now - _lastEnergyTime, MaxEnergyTime);
        var (lives, rest) = interval > 0 ? Math.DivRem(since, interval) : (0, since);
        if (lives > 0) Recover((int)Math.Min(lives, MaxEnergy), now - rest, login);
        lastEnergyCount = (int)(interval - rest);
        user.Tell(nameof(ModelPropKey.UserEnergy));
    }

    /// <summary>Where lives have come already, only the time counts in which the game was really open, not how far the clock was set.</summary>
    void SkipCountedTime(long now)
    {
        const long unnoticed = 60;
        if (_countedTime > now + LongestMemory) _countedTime = now;
        var skipped = Math.Min(now, _countedTime) - _seen.Time - (long)(Clock.RealTime - _seen.Real);
        if (skipped > unnoticed) _lastEnergyTime += skipped;
        _seen = (now, Clock.RealTime);
    }

    void Recover(int lives, long time, bool login)
    {
        var before = _energy;
        _lastEnergyTime = time;
        _countedTime = Math.Max(_countedTime, time);
        AddEnergy(lives, login ? TrackGotSource.OffLine : TrackGotSource.OnLine, false);
        if (login) OfflineEnergyRecover = _energy - before;
    }

    /// <summary>When the unlimited time is over, the player has all lives.</summary>
    void CountDownUnlimited(long now)
    {
        if (!IsUnLimitEnergy) return;
        var since = Math.Max(0, now - _lastUnLimitEnergyTime);
        _lastUnLimitEnergyTime = now;
        if (since > 0) UnLimitEnergyRemainTime -= (int)Math.Min(since, _unLimitEnergyRemainTime);
        if (!IsUnLimitEnergy && _energy < MaxEnergy) AddEnergy(MaxEnergy - _energy, TrackGotSource.UnLimitEnergyOver, false);
    }

    public WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("energy", _energy);
        json.Add("lastEnergyTime", $"{_lastEnergyTime}");
        json.Add("unLimitEnergyRemainTime", _unLimitEnergyRemainTime);
        json.Add("lastUnLimitEnergyTime", $"{_lastUnLimitEnergyTime}");
        if (_countedTime > TimeUtil.GetUTCTimestamp(true)) json.Add("countedTime", $"{_countedTime}");
        return json;
    }

    /// <summary>Times that lie ahead of the clock count as now. The count goes first, since it may set a time.</summary>
    public void DeserializeFromJson(WqJSONObject json)
    {
        var energyTime = json.GetLong("lastEnergyTime", _lastEnergyTime);
        var unLimitTime = json.GetLong("lastUnLimitEnergyTime", _lastUnLimitEnergyTime);
        var remainTime = json.GetInt("unLimitEnergyRemainTime", _unLimitEnergyRemainTime);
        Energy = json.GetInt("energy", _energy);
        UnLimitEnergyRemainTime = remainTime;
        _lastEnergyTime = TimeUtil.GetFixUTCTimestamp(energyTime, true);
        (_countedTime, _seen) = (Math.Max(energyTime, json.GetLong("countedTime", 0)), (_lastEnergyTime, Clock.RealTime));
        _lastUnLimitEnergyTime = TimeUtil.GetFixUTCTimestamp(unLimitTime, true);
    }
}

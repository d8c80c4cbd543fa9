using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>When the player got a chest last, and what was in those of this round of five days.</summary>
public sealed class VuzDailyBonusModel
{
    public const int CYCLE_COUNT = 5, CYCLE_TIME = 72000;
    const int Day = 24 * 3600, WrongClock = 7 * Day, RememberedChests = 30;

    readonly Dictionary<int, List<SystemAwardItem>> _dailyRewardData = [];

    /// <summary>When the last chests were taken.</summary>
    readonly List<long> _taken = [];
    long _nextShowTime = -1, _lastShowTime = -1, _lastShowTipTime = -1;

    /// <summary>The number of the next chest, and its day in the round.</summary>
    public int dayIndex { get; private set; } = 1;
    public int dayIndexInCycle => (dayIndex - 1) % CYCLE_COUNT + 1;

    /// <summary>Today somebody has already told the player of the chest.</summary>
    public bool hasShowTipToday { get; private set; }

    /// <summary>What was in the chest of a day of this round; none for a day to come.</summary>
    public IReadOnlyList<SystemAwardItem>? GetReward(int dayInCycle) => _dailyRewardData.GetValueOrDefault(dayInCycle);

    static long Now => TimeManager.Instance!.ServerTime;

    /// <summary>Whether a chest waits: one a day, and not in the first levels.</summary>
    public bool Check()
    {
        if (CheatPanel.dailyBonusAlwaysOpen) return true;
        var user = GameManager.Instance!.User!;
        var first = user.InstallTime + CommonConfig.dailyBonusTimeFirstDayMinutes * 60L;
        if (_nextShowTime == -1) _nextShowTime = first;
        if (_lastShowTime > Now + WrongClock) CorrectTimes();
        if (user.CurrMaxLevel + 1 < CommonConfig.dailyBonuesEnableLevel) return false;
        if (_lastShowTime == -1 ? Now <= first : !TimeManager.Instance!.IsCrossDayServer(_lastShowTime, false)) return false;
        if (TimeManager.Instance!.IsCrossDayServer(_lastShowTipTime, false)) hasShowTipToday = false;
        return true;
    }

    /// <summary>
    /// The clock was far ahead at the last chest. The next one comes tomorrow, not after all that time; but chests that were taken ahead count for the days
    /// after the last real one.
    /// </summary>
    void CorrectTimes()
    {
        var ahead = _taken.RemoveAll(static time => time > Now + WrongClock);
        var last = _taken.Count > 0 ? _taken.Max() : Now - ahead * Day;
        for (var i = 1; i <= ahead; i++) _taken.Add(last + i * Day);
        (_lastShowTime, _lastShowTipTime) = (Math.Max(_taken.LastOrDefault(), Now), Now);
    }

    public void MarkHasShowTipToday()
    {
        (hasShowTipToday, _lastShowTipTime) = (true, Now);
        GameManager.Instance?.MarkUserDataSyncIsDirty();
    }

    /// <summary>The chest is the player's, with what was drawn.</summary>
    public void Claim(IReadOnlyList<SystemAwardItem> rewards)
    {
        _nextShowTime = TimeUtil.GetUTCTimestamp(true) + CYCLE_TIME;
        _lastShowTime = _lastShowTipTime = Now;
        _taken.Add(Now);
        if (_taken.Count > RememberedChests) _taken.RemoveAt(0);
        // A new round begins with empty places.
        if (dayIndexInCycle == 1) _dailyRewardData.Clear();
        _dailyRewardData[dayIndexInCycle] = [.. rewards];
        dayIndex++;
        ScientificRevenueManager.SendKVPMsg(ScientificRevenueManager.KV_DAILYBOUNS, (dayIndex - 1) % CYCLE_COUNT);
        // Chests count from 0 there, and this one has been counted already.
        VexaSocial.Instance.Alive()?.TryDailyBoundsIndexAchievement(dayIndex - 2);
        GameManager.Instance?.MarkUserDataSyncIsDirty();
    }

    public void Reset()
    {
        (_nextShowTime, _lastShowTime, _lastShowTipTime, dayIndex, hasShowTipToday) = (-1, -1, -1, 1, false);
        _dailyRewardData.Clear();
        _taken.Clear();
    }

    /// <summary>Numbers are saved as texts.</summary>
    public WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("nextShowTime", Text(_nextShowTime));
        json.Add("lastShowTime", Text(_lastShowTime));
        json.Add("dayIndex", Text(dayIndex));
        json.Add("hasShowTipToday", $"{hasShowTipToday}");
        json.Add("lastShowTipTime", Text(_lastShowTipTime));
        json.Add("showTimes", SaveWriter.List(_taken.Select(Text)));
        json.Add("dailyRewardData", SaveWriter.List(_dailyRewardData.Where(static day => day.Value.Count > 0).Select(static day =>
        {
            var entry = WqJSONObject.CreateDict();
            entry.Add("dayIndex", Text(day.Key));
            entry.Add("rewards", SaveWriter.List(day.Value.Select(static award => award.SerializeToJson())));
            return entry;
        })));
        return json;

        static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);
    }

    public void DeserializeFromJson(WqJSONObject json)
    {
        _nextShowTime = Read("nextShowTime", -1);
        _lastShowTime = Read("lastShowTime", -1);
        _lastShowTipTime = Read("lastShowTipTime", -1);
        dayIndex = (int)Math.Max(Read("dayIndex", 1), 1);
        hasShowTipToday = json.GetString("hasShowTipToday", "False") is "True" or "true";
        _taken.Clear();
        foreach (var text in json.Texts("showTimes"))
            if (long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var time)) _taken.Add(time);
        if (json.Get("dailyRewardData")?.list is not { Count: > 0 } days) return;
        _dailyRewardData.Clear();
        foreach (var day in days)
            if (SystemAwardItem.ReadList(day!.Get("rewards")) is { Count: > 0 } rewards && int.TryParse(day.GetString("dayIndex", ""), out var index)) _dailyRewardData[index] = rewards;

        long Read(string key, long fallback) => long.TryParse(json.GetString(key, ""), NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : fallback;
    }
}

/*
 * Keeps two counts: levels passed in the running day, and those of the last day that had any. No
 * timer turns the day; passing a level or reading DailyPassLevelCount calls CheckDay, which moves
 * the running count over once the day has changed. Both counts and the start of the day go into
 * the local save only.
 */
using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>Counts the levels passed in a game day. The day before sets the pace of made-up rivals.</summary>
public sealed class DailyPassLevelCountUserModel : IDataModel
{
    int _lastDailyPassLevelCount, _currDailyPassLevelCount;

    /// <summary>UTC seconds at which the current day's count began, and of the last look at the day.</summary>
    long _currDailyPassLevelCheckTime, _lastCheckTime;

    public string GetMainKey() => "DailyPassLevelCount";
    public DataModelPriority GetPriority() => DataModelPriority.Low;
    public void SetUserModel(UserModel user) { }
    public void ChangeUID() { }

    public void Reset() => (_lastDailyPassLevelCount, _currDailyPassLevelCount, _currDailyPassLevelCheckTime, _lastCheckTime) = (0, 0, 0, 0);

    public void OnPassLevel()
    {
        // Checked before counting, so that the first level after a change of day belongs to the
        // new day.
        CheckDay();
        _currDailyPassLevelCount++;
    }

    /// <summary>Levels passed on the last day with any, before today.</summary>
    public int DailyPassLevelCount
    {
        get
        {
            CheckDay();
            return _lastDailyPassLevelCount;
        }
    }

    void CheckDay()
    {
        var now = TimeUtil.GetUTCTimestamp(true);
        // Further calls within the same second can skip the comparison of days.
        if (now == _lastCheckTime) return;
        _lastCheckTime = now;
        // Without a TimeManager the result is null, which counts as the same day, and the counts
        // stay.
        if (TimeManager.Instance?.IsCrossDayLocal(_currDailyPassLevelCheckTime, false) != true) return;
        // An idle day keeps the older figure: after 5 levels on Monday and none on Tuesday,
        // Wednesday still reads 5.
        if (_currDailyPassLevelCount > 0) _lastDailyPassLevelCount = _currDailyPassLevelCount;
        (_currDailyPassLevelCount, _currDailyPassLevelCheckTime) = (0, now);
    }

    /// <summary>For the makers.</summary>
    public void CheatSetDailyPassLevelCount(string text)
    {
        // Negative input is stored as 0; text that isn't a whole number changes nothing and brings
        // up the alert.
        if (int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var count)) _lastDailyPassLevelCount = Math.Max(count, 0);
        else PopupPanelManager.Current?.ShowAlert(PopupPanelType.Default, new AlertInfo { content = "illegal value, please input nums" }, AlertType.Close);
    }

    public WqJSONObject? SerializeToJson(UserDataSerializeType type)
    {
        if (type != UserDataSerializeType.Local) return null;
        var json = WqJSONObject.CreateDict();
        json.Add("lastDailyPassLevelCount", _lastDailyPassLevelCount);
        json.Add("currDailyPassLevelCount", _currDailyPassLevelCount);
        json.Add("currDailyPassLevelCheckTime", _currDailyPassLevelCheckTime);
        return json;
    }

    public void DeserializeFromJson(WqJSONObject json, UserDataDeserializeType type)
    {
        if (type != UserDataDeserializeType.Local) return;
        _lastDailyPassLevelCount = json.GetInt("lastDailyPassLevelCount", 0);
        _currDailyPassLevelCount = json.GetInt("currDailyPassLevelCount", 0);
        _currDailyPassLevelCheckTime = TimeUtil.GetFixUTCTimestamp(json.GetLong("currDailyPassLevelCheckTime", 0), true);
        // Makes the next CheckDay compare the loaded day, even within the second of the last look.
        _lastCheckTime = 0;
    }

    public override string ToString() =>
        $"lastDailyPassLevelCount = {_lastDailyPassLevelCount}, currDailyPassLevelCount = {_currDailyPassLevelCount}, " +
        $"currDailyPassLevelCheckTime = {_currDailyPassLevelCheckTime}, lastCheckTime = {_lastCheckTime}";
}

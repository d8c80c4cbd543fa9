using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>Something that the player receives. Lists, views and flying icons share it, and may change its count before it is granted.</summary>
public sealed class SystemAwardItem(SysteItemType type, object? subType, int num)
{
    /// <summary>From a text such as "Prop-Spoon-3". Any other raises a FormatException.</summary>
    public SystemAwardItem(string code, TrackGotSource source) : this(Read(code)) => trackSource = source;

    SystemAwardItem((SysteItemType Type, object? SubType, int Num) item) : this(item.Type, item.SubType, item.Num) { }

    static (SysteItemType, object?, int) Read(string code) =>
        code.Split('-') is [var type, var subType, var num] && Enum.TryParse<SysteItemType>(type, out var kind) &&
        int.TryParse(num, NumberStyles.Integer, CultureInfo.InvariantCulture, out var count)
            ? (kind, UserModel.GetSystemItemSubtype(kind, subType), count) : throw new FormatException($"'{code}' is no reward.");

    const int SecondsPerHour = 3600, SecondsPerMinute = 60;

    /// <param name="json">Its "subType" is a name, or 0 for what has none. One without type or count raises a FormatException.</param>
    public SystemAwardItem(WqJSONObject json) : this((SysteItemType)Needed(json, "type"), null, Needed(json, "num"))
    {
        subType = UserModel.GetSystemItemSubtype(type, json.GetString("subType", "0"));
        trackSource = (TrackGotSource)json.GetInt("trackSource", 0);
    }

    public SystemAwardItem(SystemAwardItem other) : this(other.type, other.subType, other.num) => trackSource = other.trackSource;

    static int Needed(WqJSONObject json, string key) => json.TryGet(key, out var value) ? value.i : throw new FormatException($"A reward needs '{key}'.");

    /// <summary>All rewards of a list; one that can't be read costs only itself.</summary>
    public static List<SystemAwardItem> ReadList(WqJSONObject? list)
    {
        var awards = new List<SystemAwardItem>();
        foreach (var json in list?.list ?? [])
            try { awards.Add(new(json!)); }
            catch (Exception e) when (ConfigTable.IsOfWrongKind(e)) { Log.Error("A reward can't be read", e); }
        return awards;
    }

    public WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("type", (int)type);
        json.Add("subType", subType is Enum ? $"{subType}" : subType ?? 0);
        json.Add("num", num);
        json.Add("trackSource", (int)trackSource);
        return json;
    }

    public SysteItemType type { get; } = type;

    /// <summary>Which booster or skin; 0 for what has no sub-type.</summary>
    public object? subType { get; } = subType;
    public int num { get; set; } = num;

    /// <summary>Reported when it is granted.</summary>
    public TrackGotSource trackSource { get; set; }

    /// <summary>The count as shown below an icon.</summary>
    public string numToString => type switch
    {
        SysteItemType.Skin => "",
        SysteItemType.Diamond => StringUtil.FormatNum(num, 6),
        SysteItemType.UnlimitEnergy when num >= SecondsPerHour => Time(num <= SecondsPerHour ? "timeDisplay.hour" : "timeDisplay.hours", SecondsPerHour),
        SysteItemType.UnlimitEnergy => Time("timeDisplay.minutes", SecondsPerMinute),
        _ => StringUtil.FormatXNum(num),
    };

    public static int GetAwardNum(IEnumerable<SystemAwardItem> items, SysteItemType type, object? subType = null) =>
        items.Where(item => item.type == type && (subType == null || subType.Equals(item.subType))).Sum(static item => item.num);

    string Time(string key, int unit) => LangConfig.Current.GetLangByKey(key, (num + unit - 1) / unit);
}

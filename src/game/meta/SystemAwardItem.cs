using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>Something that the player receives. Lists, views and flying icons share it, and may change its count before it is granted.</summary>
[Unbuilt("reading and writing as JSON")]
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

    /// <param name="json">Its "subType" is a name, or 0 for what has none.</param>
    public SystemAwardItem(WqJSONObject json) : this((SysteItemType)json.GetInt("type", 0), null, json.GetInt("num", 0))
    {
        subType = UserModel.GetSystemItemSubtype(type, json.GetString("subType", "0"));
        trackSource = (TrackGotSource)json.GetInt("trackSource", 0);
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

    string Time(string key, int unit) => LangConfig.Current.GetLangByKey(key, (num + unit - 1) / unit);
}

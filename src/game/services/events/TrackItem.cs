using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>Something that happened, and what is said of it.</summary>
/// <param name="time">In seconds of UTC.</param>
/// <param name="v">Its values, in their order; empty where there is nothing to say.</param>
public sealed record TrackItem(long time, string action, IReadOnlyList<string> v, int level, int confVersion, string appVersion)
{
    /// <summary>The same for what can't be told apart.</summary>
    public string GetUniqueKey() => string.Create(CultureInfo.InvariantCulture, $"{time}_{action}_{level}_{confVersion}_{appVersion}{string.Concat(v.Select(static value => "_" + value))}");

    /// <summary>As it stands in a message: a value keeps its number when those before it are empty.</summary>
    public WqJSONObject ToMessage()
    {
        var json = SaveWriter.Dict(("action", action), ("level", level), ("time", time.ToString(CultureInfo.InvariantCulture)));
        foreach (var (i, value) in v.Index())
            if (value != "") json.Add(string.Create(CultureInfo.InvariantCulture, $"v{i + 1}"), value);
        return json;
    }

    public WqJSONObject SerializeToJson() => SaveWriter.Dict(("time", time), ("action", action), ("v", SaveWriter.List(v)), ("level", level), ("confVersion", confVersion), ("appVersion", appVersion));

    /// <summary>None for a line that was cut off.</summary>
    public static TrackItem? Read(string line) => StringUtil.DeserializeFromStringToWqJson(line) is not { isDict: true } json ? null
        : new(json.GetLong("time", 0), json.GetString("action", ""), json.Texts("v"), json.GetInt("level", 0), json.GetInt("confVersion", 0), json.GetString("appVersion", ""));
}

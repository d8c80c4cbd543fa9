using WqKit;

namespace Brisklume;

/// <summary>How likely each colour is on the board with which a level begins.</summary>
public sealed class InitUnmatchConfig
{
    /// <summary>Reads a list, or an object with the names of colours.</summary>
    public InitUnmatchConfig(WqJSONObject? json)
    {
        foreach (var entry in json?.list ?? [])
            if (entry != null) colorWeights[(ElementColor)entry.GetInt("color", 0)] = entry.GetInt("weight", 0);
        foreach (var (name, weight) in json?.dict ?? [])
            if (Enum.TryParse<ElementColor>(name, true, out var color)) colorWeights[color] = weight?.i ?? 0;
    }

    public Dictionary<ElementColor, int> colorWeights { get; } = [];

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateList();
        foreach (var (color, weight) in colorWeights)
        {
            if (weight <= 0) continue;
            var entry = WqJSONObject.CreateDict();
            entry.Add("color", (int)color);
            entry.Add("weight", weight);
            json.Add(entry);
        }
        return json;
    }
}

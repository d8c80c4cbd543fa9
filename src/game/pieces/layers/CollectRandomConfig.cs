using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>How many of a level's possible collections of one kind and size are hidden.</summary>
public sealed record CollectRandomConfigUnit(CollectionType type, int rowSpan, int colSpan, int numInConf)
{
    /// <summary>From a name such as "ToyDuck_2_1"; none when it doesn't begin with a kind of collection.</summary>
    public static CollectRandomConfigUnit? ParseConf(string key, int count)
    {
        var parts = key.Split('_');
        if (!Enum.TryParse(parts[0], true, out CollectionType type) || !Enum.IsDefined(type)) return null;
        return new(type, Span(1), Span(2), count);

        int Span(int part) => part < parts.Length && int.TryParse(parts[part], NumberStyles.Integer, CultureInfo.InvariantCulture, out var cells) ? cells : 0;
    }
}

/// <summary>Which of a level's possible collections are hidden this time.</summary>
public sealed class CollectRandomConfig
{
    /// <summary>The count for each kind and size, by the names as read.</summary>
    public readonly Dictionary<string, int> collNumConf = [];

    public readonly List<CollectRandomConfigUnit> confList = [];

    /// <summary>The bottom left cells of those to place when no choice fits, or none.</summary>
    public HashSet<GridPosition>? presetCollR;

    /// <summary>Reads its members of a level's seed.</summary>
    public void ParseJson(WqJSONObject seed)
    {
        var counts = seed.Get("collR");
        if (counts?.dict is { } members)
            foreach (var (name, count) in members) Add(name, count);
        // An entry of a list has one member; further ones don't count.
        foreach (var entry in counts?.list ?? [])
            foreach (var (name, count) in entry?.dict?.Take(1) ?? []) Add(name, count);

        if (seed.Get("presetCollR")?.list is not { } places) return;
        presetCollR = [];
        for (var i = 0; i + 1 < places.Count; i += 2) presetCollR.Add(new(places[i]!.i, places[i + 1]!.i));
    }

    void Add(string name, WqJSONObject? count)
    {
        if (CollectRandomConfigUnit.ParseConf(name, count?.i ?? 0) is not { } unit || confList.Exists(other => other with { numInConf = unit.numInConf } == unit))
        {
            WqDebug.LogError($"CollectRandomConfig: '{name}' is left out, as it stands there twice or names no collection.");
            return;
        }
        collNumConf.Add(name, unit.numInConf);
        confList.Add(unit);
    }

    /// <summary>The members that go into a level's seed; none when there is nothing to say.</summary>
    public WqJSONObject? GetJsonData()
    {
        if (collNumConf.Count == 0 && presetCollR == null) return null;

        var counts = WqJSONObject.CreateList();
        foreach (var (name, count) in collNumConf)
        {
            var entry = WqJSONObject.CreateDict();
            entry.Add(name, count);
            counts.Add(entry);
        }
        var json = WqJSONObject.CreateDict();
        json.Add("collR", counts);
        if (presetCollR == null) return json;

        var places = WqJSONObject.CreateList();
        foreach (var place in presetCollR)
        {
            places.Add(place.row);
            places.Add(place.col);
        }
        json.Add("presetCollR", places);
        return json;
    }
}

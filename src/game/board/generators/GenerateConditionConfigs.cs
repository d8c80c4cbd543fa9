using WqKit;

namespace Brisklume;

// What the conditions of generators are configured with. A limit of 0 is none.

/// <summary>Limits for one kind of piece when it is drawn by weight.</summary>
public sealed class DropLimitConfig(WqJSONObject json)
{
    public ElementConfig element { get; } = new(json["element"]!);

    /// <summary>On the board, in a round, in the level.</summary>
    public int maxLimit { get; } = json.GetInt("maxLimit", 0);
    public int maxSpawnPerRound { get; } = json.GetInt("maxSpawnPerRound", 0);
    public int maxSpawnTotal { get; } = json.GetInt("maxSpawnTotal", ItemGeneratorManager.MAX_COUNT);

    /// <summary>What is left of its weight, in percent, once its target is complete.</summary>
    public int reductionRate { get; } = json.GetInt("reductionRate", 100);

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("element", element.GetJsonData());
        json.AddIfPositive("maxLimit", maxLimit);
        json.AddIfPositive("maxSpawnPerRound", maxSpawnPerRound);
        if (maxSpawnTotal >= 0) json.Add("maxSpawnTotal", maxSpawnTotal);
        if (reductionRate != 100) json.Add("reductionRate", reductionRate);
        return json;
    }
}

/// <summary>Pieces that come in a fixed order, so many times over.</summary>
public sealed class PresetQueueConfig(WqJSONObject json)
{
    public List<ElementConfig> elements { get; } = json.ReadAll("presetQueue", static e => new ElementConfig(e));
    public int cycleTimes { get; } = json.GetInt("cycleTimes", 1);

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("presetQueue", elements.ConvertAll(static e => (WqJSONObject?)e.GetJsonData()));
        json.Add("cycleTimes", cycleTimes);
        return json;
    }
}

/// <summary>A kind that comes in every so many rounds.</summary>
public sealed class RoundConfig(WqJSONObject json)
{
    public ElementConfig element { get; } = json.Read("element", static e => new ElementConfig(e)) ?? new(ElementType.Jelly, ElementColor.Blue, 1, 0);
    public int maxGenePerRound { get; } = json.GetInt("maxSpawnPerRound", 0);
    public int maxGeneTotal { get; } = json.GetInt("maxSpawnTotal", 0);

    /// <summary>One of them is how many swaps it takes until the first; then between these two.</summary>
    public int[] initCountDown { get; } = json.ReadInts("initCountDown");
    public int minInterval { get; } = json.GetInt("minInterval", 0);
    public int maxInterval { get; } = json.GetInt("maxInterval", 0);

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("element", element.GetJsonData());
        json.AddIfPositive("maxSpawnPerRound", maxGenePerRound);
        json.AddIfPositive("maxSpawnTotal", maxGeneTotal);
        json.AddAll("initCountDown", initCountDown, static i => i);
        json.AddIfPositive("minInterval", minInterval);
        json.AddIfPositive("maxInterval", maxInterval);
        return json;
    }
}

/// <summary>A kind that comes after every swap that destroys none of it.</summary>
public sealed class ElimConfig(WqJSONObject json)
{
    public ElementConfig element { get; } = json.Read("element", static e => new ElementConfig(e)) ?? new(ElementType.Jelly, ElementColor.Blue, 1, 0);
    public int maxGenePerRound { get; } = json.GetInt("maxSpawnPerRound", 0);
    public int maxGeneTotal { get; } = json.GetInt("maxSpawnTotal", 0);
    public int maxOnBoard { get; } = json.GetInt("maxOnBoard", 0);

    /// <summary>Hits from the side stop it as well.</summary>
    public bool continuesElimStop { get; } = json.GetBool("continuesElimStop", false);

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("element", element.GetJsonData());
        json.AddIfPositive("maxSpawnPerRound", maxGenePerRound);
        json.AddIfPositive("maxSpawnTotal", maxGeneTotal);
        json.AddIfPositive("maxOnBoard", maxOnBoard);
        if (continuesElimStop) json.Add("continuesElimStop", true);
        return json;
    }
}

/// <summary>A kind that the level asks for, kept on the board so that its target can be reached in time.</summary>
public sealed class KeepConfig(WqJSONObject json)
{
    public ElementConfig element { get; } = json.Read("element", static e => new ElementConfig(e)) ?? new(ElementType.MusicNote, ElementColor.Red, 1, 0);
    public int minOnBoard { get; } = json.GetInt("minOnBoard", 1);
    public int maxOnBoard { get; } = json.GetInt("maxOnBoard", 0);

    /// <summary>How many other pieces come between two of them.</summary>
    public int startSpawn { get; } = json.GetInt("startSpawn", 0);

    /// <summary>Moves that the player should have left at the end; one of them is chosen.</summary>
    public int[] expectedMoves { get; } = json.ReadInts("expectedMoves");

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("element", element.GetJsonData());
        json.Add("minOnBoard", minOnBoard);
        json.AddIfPositive("maxOnBoard", maxOnBoard);
        json.AddIfPositive("startSpawn", startSpawn);
        json.AddAll("expectedMoves", expectedMoves, static i => i);
        return json;
    }
}

/// <summary>A generator's own weights, in place of the level's or beside them.</summary>
public sealed class GeneratorWeightedItemsConfig(WqJSONObject json)
{
    public int mode { get; } = json.GetInt("mode", GeneratorWeightedItems.USE_SELF_MODE);
    public List<(ElementConfig element, int weight)> weights { get; } =
        json.ReadAll("elemWeights", static w => (new ElementConfig(w["element"]!), w.GetInt("weight", 0)));

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("mode", mode);
        var list = WqJSONObject.CreateList();
        foreach (var (element, weight) in weights)
        {
            if (weight < 1) continue;
            var entry = WqJSONObject.CreateDict();
            entry.Add("element", element.GetJsonData());
            entry.Add("weight", weight);
            list.Add(entry);
        }
        json.Add("elemWeights", list);
        return json;
    }
}

/// <summary>Rounds in which jellies come in pairs.</summary>
public sealed class MultiDropModeConfig(WqJSONObject json)
{
    public int[] initCountDown { get; } = json.ReadInts("initCount");
    public int minInterval { get; } = json.GetInt("minInterval", 0);
    public int maxInterval { get; } = json.GetInt("maxInterval", 0);
    public int maxSpawnPerRound { get; } = json.GetInt("maxSpawnPerRound", 50);

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("initCount", initCountDown.Select(static i => new WqJSONObject(i)).ToList<WqJSONObject?>());
        json.Add("minInterval", minInterval);
        json.Add("maxInterval", maxInterval);
        json.Add("maxSpawnPerRound", maxSpawnPerRound);
        return json;
    }
}

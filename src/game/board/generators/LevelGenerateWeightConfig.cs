using WqKit;

namespace Brisklume;

/// <summary>How often each colour comes in a level with the older form of generators, and how many pieces of a type may lie on its board.</summary>
public sealed class LevelGenerateWeightConfig
{
    /// <summary>One for each colour from red on.</summary>
    public readonly int[] levelColorWeight = new int[(int)ElementColor.Popcorn];

    public readonly List<GenerateTypeConfig> genTypeConfs = [];

    public LevelGenerateWeightConfig(WqJSONObject json)
    {
        var weights = json.Get("colorWeight")?.list ?? [];
        for (var i = 0; i < weights.Count; i++)
        {
            if (i == levelColorWeight.Length)
            {
                WqDebug.LogError("Overlow colorWeight config!");
                break;
            }
            levelColorWeight[i] = weights[i]!.i;
        }
        foreach (var conf in json.Get("dropController")?.list ?? []) genTypeConfs.Add(new(conf!));
    }

    public WqJSONObject GetJsonData()
    {
        var (json, weights, types) = (WqJSONObject.CreateDict(), WqJSONObject.CreateList(), WqJSONObject.CreateList());
        foreach (var weight in levelColorWeight) weights.Add(weight);
        foreach (var conf in genTypeConfs) types.Add(conf.GetJsonData());
        json.Add("colorWeight", weights);
        json.Add("dropController", types);
        return json;
    }
}

/// <summary>The most pieces of a type that generators let onto the board; 0 for any number.</summary>
public sealed class GenerateTypeConfig(WqJSONObject json)
{
    public readonly ElementType type = (ElementType)json.GetInt("type", 0);
    public readonly int maxIn = json.GetInt("maxIn", 0);

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("type", (int)type);
        json.Add("maxIn", maxIn);
        return json;
    }
}

/// <summary>The same while the level is played.</summary>
public sealed class LevelGenerateWeightModel(LevelGenerateWeightConfig? conf)
{
    const int DefaultWeight = 1000;

    public readonly int[] levelColorWeight = conf?.levelColorWeight.ToArray() ?? [.. Enumerable.Repeat(DefaultWeight, (int)ElementColor.Popcorn)];
    public readonly List<GenerateTypeConfig> genTypeConfs = [.. conf?.genTypeConfs ?? []];

    public ElementColor CreateRandomColor() => (ElementColor)(MathUtil.RandomByWeight(levelColorWeight) + 1);
}

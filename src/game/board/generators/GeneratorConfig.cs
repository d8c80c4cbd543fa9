using WqKit;

namespace Brisklume;

/// <summary>An entry of the older form of generators.</summary>
public sealed class GeneratorConfig(WqJSONObject json)
{
    /// <summary>The number by which cells refer to it.</summary>
    public int generatorId { get; } = json.GetInt("id", -1);
    public List<GeneratorElementConfig> elements { get; } = [.. (json.Get("elements")?.list ?? []).OfType<WqJSONObject>().Select(static e => new GeneratorElementConfig(e))];

    /// <summary>It makes something only in every so many rounds, from one on; 0 for always.</summary>
    public int loopRound { get; } = json.GetInt("loopRound", 0);
    public int loopStart { get; } = json.GetInt("loopStart", 0);

    /// <summary>What comes out of gifts.</summary>
    public bool isGift { get; } = json.GetBool("isGift", false);

    /// <summary>What has no colours of its own takes those of the level.</summary>
    public void SetLevelColorWeight(LevelGenerateWeightConfig? level)
    {
        if (level == null) return;
        foreach (var element in elements)
            if (!element.useCustom) element.colorWeights = [.. level.levelColorWeight];
    }

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("id", generatorId);
        json.Add("elements", elements.ConvertAll(static e => (WqJSONObject?)e.GetJsonData()));
        if (loopRound > 0)
        {
            json.Add("loopRound", loopRound);
            json.Add("loopStart", loopStart);
        }
        if (isGift) json.Add("isGift", true);
        return json;
    }
}

/// <summary>A kind of piece that an older generator makes.</summary>
public sealed class GeneratorElementConfig(WqJSONObject json)
{
    public ElementType type { get; } = (ElementType)json.GetInt("type", 0);
    public int subType { get; } = json.GetInt("subType", 0);
    public int weight { get; } = json.GetInt("weight", 0);
    public bool useCustom { get; } = json.GetBool("useCustom", false);

    /// <summary>One weight for each colour from red on.</summary>
    public int[] colorWeights { get; set; } = [.. (json.Get("colorWeight")?.list ?? []).Select(static w => w?.i ?? 0)];

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("type", (int)type);
        json.Add("weight", weight);
        if (subType > 0) json.Add("subType", subType);
        var own = useCustom && colorWeights.Any(static w => w != 0);
        json.Add("useCustom", own);
        if (own) json.Add("colorWeight", colorWeights.Select(static w => new WqJSONObject(w)).ToList<WqJSONObject?>());
        return json;
    }
}

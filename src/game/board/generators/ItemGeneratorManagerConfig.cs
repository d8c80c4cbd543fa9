/*
 * Turns the JSON of a level's generators into typed settings and back again. Each property is read
 * once, when the object is made, and GetJsonData writes the same keys, leaving out several that
 * hold their default. ItemGeneratorManager builds one ItemGenerator from each ItemGeneratorConfig,
 * adding a condition for each setting that is present.
 */
using WqKit;

namespace Brisklume;

/// <summary>Where the new pieces of a level come from.</summary>
public sealed class ItemGeneratorManagerConfig(WqJSONObject json)
{
    /// <summary>Otherwise the older generators are used.</summary>
    public bool useNewMethod { get; } = json.GetBool("UseNewMethod", false);

    /// <summary>The first one is for the cells with number 1, and so on.</summary>
    public List<ItemGeneratorConfig> itemGenerators { get; } = json.ReadAll("itemGenerators", static g => new ItemGeneratorConfig(g));
    /// <summary>
    /// When this gets null, WeightedItemsConfig fills in six jelly colours, and GetJsonData then
    /// writes them out as an explicit list.
    /// </summary>
    public WeightedItemsConfig weightedItems { get; } = new(json.Get("weightedItems"));
    public MultiDropModeConfig? multiDrop { get; } = json.Read("multiDrop", static m => new MultiDropModeConfig(m));

    /// <summary>Carpet that is kept in supply; 0 for none. It may stop once the target has enough.</summary>
    public int MinRedCarpetOnBoard { get; } = json.GetInt("minRedCarpetOnBoard", 0);
    /// <summary>
    /// Reaches a condition only if MinRedCarpetOnBoard is above 0.
    /// </summary>
    public bool ContinuesRedCarpetRollsStop { get; } = json.GetBool("continuesRedCarpetRollsStop", false);

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("UseNewMethod", useNewMethod);
        json.AddAll("itemGenerators", itemGenerators, static g => g.GetJsonData());
        json.Add("weightedItems", weightedItems.GetJsonData());
        if (multiDrop != null) json.Add("multiDrop", multiDrop.GetJsonData());
        if (MinRedCarpetOnBoard > 0) json.Add("minRedCarpetOnBoard", MinRedCarpetOnBoard);
        if (ContinuesRedCarpetRollsStop) json.Add("continuesRedCarpetRollsStop", true);
        return json;
    }
}

/// <summary>One generator: what it makes, and under which conditions.</summary>
public sealed class ItemGeneratorConfig(WqJSONObject json)
{
    /// <summary>
    /// The manager finds a generator for a new piece by its place in the list, but compares this
    /// number when it looks for endless jellies or keep conditions. The third entry must therefore
    /// carry 3 for both to mean the same one.
    /// </summary>
    public int generatorID { get; } = json.GetInt("generatorID", 0);
    /// <summary>
    /// Has an effect only while the level's MinRedCarpetOnBoard is above 0.
    /// </summary>
    public bool GeneRedCarpetRolls { get; } = json.GetBool("geneRedCarpetRolls", false);

    /// <summary>Without it nothing is drawn by weight. An empty one sets no limits.</summary>
    public List<DropLimitConfig>? defaultConfig { get; } =
        json.TryGet("geneConditionDefault", out _) ? json.ReadAll("geneConditionDefault", static l => new DropLimitConfig(l)) : null;
    public PresetQueueConfig? presetQueueConfig { get; } = json.Read("geneConditionPresetQueue", static q => new PresetQueueConfig(q));
    /// <summary>
    /// Order matters in these lists: conditions of equal priority are asked in the order they stand
    /// here, because the generator's sort is stable.
    /// </summary>
    public List<RoundConfig> roundConfigs { get; } = json.ReadAll("geneConditionRound", static r => new RoundConfig(r));
    public List<ElimConfig> elimConfigs { get; } = json.ReadAll("geneConditionElim", static e => new ElimConfig(e));
    public List<KeepConfig> keepConfigs { get; } = json.ReadAll("geneConditionKeep", static k => new KeepConfig(k));
    /// <summary>
    /// Used only together with defaultConfig, where it is combined with the weights that the
    /// level's generators share.
    /// </summary>
    public GeneratorWeightedItemsConfig? weightConfig { get; } = json.Read("generatorWeights", static w => new GeneratorWeightedItemsConfig(w));

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("generatorID", generatorID);
        if (GeneRedCarpetRolls) json.Add("geneRedCarpetRolls", true);
        // Written even when empty: without the key it would be read back as null, and the
        // generator would lose its draw by weight.
        if (defaultConfig != null) json.Add("geneConditionDefault", defaultConfig.ConvertAll(static l => (WqJSONObject?)l.GetJsonData()));
        if (presetQueueConfig != null) json.Add("geneConditionPresetQueue", presetQueueConfig.GetJsonData());
        json.AddAll("geneConditionRound", roundConfigs, static r => r.GetJsonData());
        json.AddAll("geneConditionElim", elimConfigs, static e => e.GetJsonData());
        json.AddAll("geneConditionKeep", keepConfigs, static k => k.GetJsonData());
        if (weightConfig != null) json.Add("generatorWeights", weightConfig.GetJsonData());
        return json;
    }
}

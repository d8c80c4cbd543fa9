using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>One of the ways in which a level can begin: its boards, and where new pieces come from.</summary>
public sealed class SeedConfig
{
    public int seedId;
    public List<GridConfig> grids = [];

    /// <summary>The older form of generators; none when the seed has the newer one.</summary>
    public List<GeneratorConfig>? generators;

    /// <summary>How likely each colour is for the older generators that say nothing of it.</summary>
    public LevelGenerateWeightConfig? levelGenerator;
    public FishTargetFinderConfig? fishTargetFinder;
    public ItemGeneratorManagerConfig? itemGeneratorManager;

    /// <summary>How likely each colour is on the board at the start.</summary>
    public InitUnmatchConfig? initUnmatchConf;

    /// <summary>How many of the collections that may be there are.</summary>
    public CollectRandomConfig? collR;

    public SeedConfig() { }

    public SeedConfig(WqJSONObject json)
    {
        seedId = json.GetInt("id", 0);
        collR = new();
        collR.ParseJson(json);
        grids = json.dict!["grids"]!.list!.ConvertAll(static g => new GridConfig(g!));
        levelGenerator = json.Read("levelGenerator", static j => new LevelGenerateWeightConfig(j));
        generators = json.Read("generators", static j => j.list!.ConvertAll(static g => new GeneratorConfig(g!)));
        generators?.ForEach(g => g.SetLevelColorWeight(levelGenerator));
        fishTargetFinder = json.Read("fishTargetFinder", static j => new FishTargetFinderConfig(j));
        itemGeneratorManager = json.Read("itemGeneratorManager", static j => new ItemGeneratorManagerConfig(j));
        initUnmatchConf = json.Read("initUnmatch", static j => new InitUnmatchConfig(j));
    }

    public GridConfig? GetGridConfig(int id) => grids.Find(g => g.id == id);
    public void AddGridConfig(GridConfig grid) => grids.Add(grid);

    /// <summary>The boards' numbers, as texts to choose from.</summary>
    public List<string> GetGridList() => grids.ConvertAll(static g => g.id.ToString(CultureInfo.InvariantCulture));

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("id", seedId);
        json.Add("grids", GridConfig.ListOf(grids, static g => g.GetJsonData()));
        json.Add("generators", GridConfig.ListOf(generators ?? [], static g => g.GetJsonData()));
        Add("levelGenerator", levelGenerator?.GetJsonData());
        foreach (var (key, value) in collR?.GetJsonData()?.dict ?? []) json.Add(key, value);
        Add("fishTargetFinder", fishTargetFinder?.GetJsonData());
        Add("itemGeneratorManager", itemGeneratorManager?.GetJsonData());
        Add("initUnmatch", initUnmatchConf?.GetJsonData());
        return json;

        void Add(string key, WqJSONObject? value)
        {
            if (value != null) json.Add(key, value);
        }
    }
}

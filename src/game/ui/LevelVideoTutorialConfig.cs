namespace Brisklume;

/// <summary>Films that introduce a blocker to players who meet it at the beach before they do in the main levels.</summary>
public sealed class LevelVideoTutorialConfig
{
    /// <param name="mainUnlockLevel">Whoever has won this main level knows the blocker.</param>
    /// <param name="videoForceShowTime">Seconds before one can go on.</param>
    public sealed record Item(string videoPath, int mainUnlockLevel, string descriptionKey, double videoForceShowTime)
    {
        public string File => Path.Combine(Folders.Content, "films", videoPath + ".film");
    }

    readonly Dictionary<int, Item> _items = [];

    public static LevelVideoTutorialConfig Current { get; private set; } = new();

    public static void Init()
    {
        const string reader = "LevelVideoTutorialConfig::Init";
        var config = new LevelVideoTutorialConfig();
        ConfigTable.ForEach(ConfigTable.Read("LevelVideoTutorial", reader), reader, (_, row) => config._items[row.GetInt("LevelId", 0)] =
            new(row.GetString("ObstacleVideoPath", "").ToLowerInvariant(), row.GetInt("MainUnlockLevel", 0), row.GetString("DescriptionKey", ""), row.GetDouble("ForceShowTime", 0)));
        Current = config;
    }

    public Item? GetItem(int level) => _items.GetValueOrDefault(level);
}

namespace Brisklume;

public static class CharacterInfoEnums
{
    public static readonly string[] fileNames = ["CharacterInfo", "FunFacts"];
}

/// <summary>The people of the story, and what there is to know about them.</summary>
public sealed class CharacterInfoConfig
{
    public static CharacterInfoConfig Current { get; private set; } = new();

    /// <summary>By their ids, in the order of the table.</summary>
    public IReadOnlyDictionary<string, CharacterInfoItem> characterInfos { get; private set; } = new Dictionary<string, CharacterInfoItem>();
    public IReadOnlyDictionary<string, FunFactItem> funfacts { get; private set; } = new Dictionary<string, FunFactItem>();

    public static void Init()
    {
        var people = new OrderedDictionary<string, CharacterInfoItem>();
        ConfigTable.ForEach(ConfigTable.Read("CharacterInfo", "CharacterInfoConfig::Init"), "CharacterInfoConfig::Init", (_, row) =>
        {
            var id = row.GetString("CharacterId", "");
            people[id] = new(id, row.GetString("Name", ""), row.GetString("FullName", ""), row.GetString("Relationship", ""),
                row.GetString("Biography", ""), people.Count, row.GetString("TaskID", ""));
        });
        var facts = new OrderedDictionary<string, FunFactItem>();
        ConfigTable.ForEach(ConfigTable.Read("FunFacts", "FunFactConfig::Init"), "FunFactConfig::Init", (_, row) =>
        {
            var id = row.GetString("FunFactID", "");
            facts[id] = new(id, row.GetString("CharacterID", ""), row.GetString("Text", ""), row.GetString("TaskID", ""));
        });
        Current = new() { characterInfos = people, funfacts = facts };
    }
}

/// <summary>A person; all but the ids are keys of texts.</summary>
/// <param name="taskId">The task after which the player knows them.</param>
public sealed record CharacterInfoItem(string characterId, string name, string fullName, string relationship, string biography, int screenIndex, string taskId);

public sealed record FunFactItem(string funFactId, string characterId, string text, string taskId);

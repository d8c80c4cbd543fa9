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

    /// <summary>For the makers: who and what is to be known after a task that doesn't say so.</summary>
    public IEnumerable<string> CheckTaskUnlock() =>
        characterInfos.Values.Select(static who => Check("人物", who.characterId, who.taskId, static task => task.UnLockCharactors))
            .Concat(funfacts.Values.Select(static fact => Check("趣事", fact.funFactId, fact.taskId, static task => task.UnlockFunFacts))).OfType<string>();

    static string? Check(string what, string id, string task, Func<TaskItem, IReadOnlyList<string>> unlocks) =>
        TaskConfig.Current.GetItem(task) is not { } item ? $"人物解锁{what}配置错误(找不到Task)：{id} {task}"
        : !unlocks(item).Contains(id) ? $"人物解锁{what}配置错误(Task未配置解锁)：{id} {task}" : null;
}

/// <summary>A person; all but the ids are keys of texts.</summary>
/// <param name="taskId">The task after which the player knows them.</param>
public sealed record CharacterInfoItem(string characterId, string name, string fullName, string relationship, string biography, int screenIndex, string taskId);

public sealed record FunFactItem(string funFactId, string characterId, string text, string taskId);

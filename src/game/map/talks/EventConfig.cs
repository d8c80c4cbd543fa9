namespace Brisklume;

/// <summary>Small chapters of the story, each of which comes when certain tasks are finished.</summary>
public sealed class EventConfig
{
    public static EventConfig Current { get; private set; } = new();

    public IReadOnlyList<EventConfigItem> Items { get; private init; } = [];

    public EventConfigItem? GetConfigItem(string id) => Items.FirstOrDefault(item => item.id == id);

    public IEnumerable<EventConfigItem> GetAllEventsMayTriggerdBy(string task) => Items.Where(item => item.conditions.Contains(task));

    public static void Init()
    {
        var items = new List<EventConfigItem>();
        ConfigTable.ForEach(ConfigTable.Read("EventConfig", "EventConfig::Init"), "EventConfig::Init", (id, row) =>
            items.Add(new(id, row.Texts("conditions"), row.Texts("unLockCharactor"), row.Texts("unLockFunFact"))));
        Current = new() { Items = items };
    }
}

/// <param name="id">Also the name of its cutscene.</param>
/// <param name="conditions">The tasks that must all be finished.</param>
public sealed record EventConfigItem(string id, IReadOnlyList<string> conditions, IReadOnlyList<string> unlockCharactors, IReadOnlyList<string> unlockFacts);

using WqKit;

namespace Brisklume;

/// <summary>What people say while they are about something.</summary>
public sealed class TalkConfig
{
    readonly Dictionary<string, TalkItem> _items = [];

    /// <summary>By person: where they last had something to say, and how likely they have so there again.</summary>
    static readonly Dictionary<string, (string Point, int Chance)> Talked = [];

    /// <summary>Said last, by anybody: it is not said twice in a row.</summary>
    static string _lastKey = "";

    static TalkConfig() => Runner.Resetting += static () =>
    {
        Talked.Clear();
        _lastKey = "";
    };

    public static TalkConfig Current { get; private set; } = new();

    public TalkItem? GetItem(string id) => _items.GetValueOrDefault(id);

    public static void Init()
    {
        Current = new();
        ConfigTable.ForEach(ConfigTable.Read("TalkConfig", "TalkConfig::Init"), "TalkConfig::Init", static (id, row) =>
            Current._items[id] = new(id, row.GetString("obj", ""), row.GetFloat("delay", 0) / 1000, row.GetString("image", ""), row.Texts("actions"), row.Texts("points")));
    }

    /// <summary>What somebody says as they begin to do something. At the same place they soon fall silent.</summary>
    public TalkItem? GetTalkId(string who, string action, string point)
    {
        var fitting = _items.Values.Where(talk => talk.objectId == who && talk.actions.Contains(action)).ToList();
        var choice = fitting.FindAll(talk => talk.points.Contains(point));
        if (choice.Count == 0) choice = fitting.FindAll(static talk => talk.points.Count == 0);
        if (choice.Count > 1) choice.RemoveAll(static talk => talk.id == _lastKey);
        if (choice.Count == 0) return null;

        var chance = Talked.TryGetValue(who, out var last) && last.Point == point ? last.Chance / 10 : 100;
        Talked[who] = (point, chance);
        if (Rng.Range(0, 100) >= chance) return null;
        var said = choice[Rng.Range(0, choice.Count)];
        _lastKey = said.id;
        return said;
    }
}

/// <param name="delay">Seconds until it is said.</param>
/// <param name="image">A picture, in place of words.</param>
/// <param name="points">Only said at these places; empty: anywhere.</param>
public sealed record TalkItem(string id, string objectId, float delay, string image, IReadOnlyList<string> actions, IReadOnlyList<string> points);

namespace Brisklume;

/// <summary>What people say while they are about something.</summary>
public sealed class TalkConfig
{
    readonly Dictionary<string, TalkItem> _items = [];

    /// <summary>By person: where they last had something to say, and how likely they have so there again.</summary>
    static readonly Dictionary<string, (string Point, int Chance)> Talked = [];

    /// <summary>When something was said, in seconds: for a while it isn't said again.</summary>
    static readonly Dictionary<string, double> Said = [];
    const float Memory = 1200;

    /// <summary>What was said last, on this evening and those before it. As long as there is something else to say, nobody repeats it.</summary>
    static string[] Lately => Prefs.Get(LatelySaid, "").Split(' ');
    const string LatelySaid = "LatelySaid";
    const int MostLately = 99;

    /// <summary>So many are still in the player's mind, some evenings later too: rather than one of them, nobody says anything of his own accord.</summary>
    const int MostInMind = 20;

    /// <summary>Until then nobody begins to talk: now and then a word is lively, and more is noise.</summary>
    static double _quietUntil;
    const float ShortestPause = 9, LongestPause = 15;

    static TalkConfig() => Runner.Resetting += static () =>
    {
        Talked.Clear();
        Said.Clear();
        _quietUntil = 0;
    };

    public static TalkConfig Current { get; private set; } = new();

    public TalkItem? GetItem(string id) => _items.GetValueOrDefault(id);

    public static void Init()
    {
        Current = new();
        ConfigTable.ForEach(ConfigTable.Read("TalkConfig", "TalkConfig::Init"), "TalkConfig::Init", static (id, row) =>
            Current._items[id] = new(id, row.GetString("obj", ""), row.GetFloat("delay", 0) / 1000, row.GetString("image", ""), row.Texts("actions"), row.Texts("points")));
    }

    /// <summary>What somebody says as they begin to do something: first what belongs to the place. There they soon fall silent.</summary>
    public TalkItem? GetTalkId(string who, string action, string point)
    {
        if (Clock.Time < _quietUntil) return null;
        var lately = Lately;
        var inMind = lately.TakeLast(MostInMind).ToArray();
        var fitting = _items.Values.Where(talk => talk.objectId == who && talk.actions.Contains(action) && !IsFresh(talk) && !inMind.Contains(talk.id)).ToList();
        var choice = fitting.FindAll(talk => talk.points.Contains(point) && !lately.Contains(talk.id));
        if (choice.Count == 0) choice = fitting.FindAll(talk => talk.points.Count == 0 || talk.points.Contains(point));
        if (choice.Count == 0) return null;

        var chance = Talked.TryGetValue(who, out var last) && last.Point == point ? last.Chance / 10 : 100;
        Talked[who] = (point, chance);
        if (Rng.Range(0, 100) >= chance) return null;
        return Choose(choice);
    }

    /// <summary>What somebody says who is spoken to, or greets.</summary>
    public TalkItem? GetAnswer(string who, string occasion) =>
        Choose([.. _items.Values.Where(talk => talk.objectId == who && talk.actions.Contains(occasion) && !IsFresh(talk))]);

    static bool IsFresh(TalkItem talk) => Said.TryGetValue(talk.id, out var time) && Clock.Time - time < Memory;

    static TalkItem? Choose(List<TalkItem> choice)
    {
        if (choice.Count == 0) return null;
        var lately = Lately;
        var oldest = choice.Min(talk => Array.IndexOf(lately, talk.id));
        choice = choice.FindAll(talk => Array.IndexOf(lately, talk.id) == oldest);
        var said = choice[Rng.Range(0, choice.Count)];
        Prefs.Set(LatelySaid, string.Join(' ', lately.Where(id => id != said.id).TakeLast(MostLately).Append(said.id)));
        Said[said.id] = Clock.Time;
        _quietUntil = Clock.Time + Rng.Range(ShortestPause, LongestPause);
        return said;
    }
}

/// <param name="delay">Seconds until it is said.</param>
/// <param name="image">A picture, in place of words.</param>
/// <param name="points">Only said at these places; empty: anywhere.</param>
public sealed record TalkItem(string id, string objectId, float delay, string image, IReadOnlyList<string> actions, IReadOnlyList<string> points);

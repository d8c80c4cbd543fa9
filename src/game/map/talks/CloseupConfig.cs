namespace Brisklume;

/// <summary>The lines of all dialogues in close-up, by their ids.</summary>
public sealed class CloseupConfig
{
    public static CloseupConfig Current { get; private set; } = new();

    public IReadOnlyDictionary<string, CloseupItem> items { get; private init; } = new Dictionary<string, CloseupItem>();

    public CloseupItem? GetItem(string id) => items.GetValueOrDefault(id);

    public static void Init()
    {
        var items = new Dictionary<string, CloseupItem>();
        ConfigTable.ForEach(ConfigTable.Read("Closeup", "CloseupConfig::Init"), "CloseupConfig::Init", (id, row) =>
            items[id] = new(id, [row.GetString("obj", ""), row.GetString("obj2", "")], [row.GetString("anim", ""), row.GetString("anim2", "")], row.GetString("next", ""), row.GetString("cutsceneName", "")));
        Current = new() { items = items };
    }
}

/// <param name="objectId">Who speaks, and who listens; nobody where it is empty.</param>
/// <param name="anim">The face that each of them makes.</param>
/// <param name="nextId">The line that follows.</param>
/// <param name="cutsceneName">A little scene that begins with the line.</param>
public sealed record CloseupItem(string id, string[] objectId, string[] anim, string nextId, string cutsceneName)
{
    /// <summary>Somebody who is heard, but not seen.</summary>
    public const string Ghost = "Ghost";

    public string Speaker => objectId[0];

    /// <summary>Whether somebody speaks (0), listens (1) or isn't there (-1).</summary>
    public int HasCharactor(string id) => Array.IndexOf(objectId, id);

    public string SkinName(int at) => objectId[at] switch
    {
        "" => "",
        Ghost => "P0_None",
        var who => $"{who}_{anim[at]}",
    };
}

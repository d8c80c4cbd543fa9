using WqKit;

namespace Brisklume;

/// <summary>Who lives on the maps, and how each of them walks at which time of the story.</summary>
public sealed class CharactorConfig
{
    const string Reader = "[CharactorConfig] Init ObjectConfig";

    public static CharactorConfig Current { get; private set; } = new();

    public Dictionary<string, CharactorConfigItem> Items { get; } = [];

    public static void Init()
    {
        Current = new();
        ConfigTable.ForEach(ConfigTable.Read("CharactorConfig", Reader), Reader, static (id, row) => Current.Items[id] = new(row));
    }

    public bool ContainsId(string id) => Items.ContainsKey(id);
    public CharactorConfigItem? GetItem(string id) => Items.GetValueOrDefault(id);
}

public sealed class CharactorConfigItem(WqJSONObject row)
{
    readonly string _defaultWalk = row.GetString("defaultWalk", "");
    readonly IReadOnlyList<string> _walkStartTasks = row.Texts("walkStartTasks"), _walkEndTasks = row.Texts("walkEndTasks"), _walks = row.Texts("walks");

    /// <summary>The name of a row of <see cref="CharactorMoveAnimConfig"/>.</summary>
    public string GetWalkAnim(UserModel user) => user.GetActiveIndex(_walkStartTasks, _walkEndTasks) is >= 0 and var index ? _walks[index] : _defaultWalk;
}

using WqKit;

namespace Brisklume;

/// <summary>What things and people answer to clicks: little scenes.</summary>
public sealed class ClickFeedbackConfig
{
    readonly Dictionary<string, List<ClickFeedbackItem>> _items = [];

    /// <summary>Whose conditions were looked at since the last finished task and the last change of the map.</summary>
    readonly HashSet<string> _checkItemKeys = [];

    public static ClickFeedbackConfig Current { get; private set; } = new();

    public IEnumerable<ClickFeedbackItem> items => _items.Values.SelectMany(static rows => rows);

    public static void Init()
    {
        ModelBinder.UnbindProp(nameof(ModelPropKey.UserTask), Current.Forget);
        ModelBinder.UnbindProp(nameof(ModelPropKey.CurrentMap), Current.Forget);
        Current = new();
        ConfigTable.ForEach(ConfigTable.Read("ClickFeedbackConfig", "ClickFeedbackConfig::Init"), "ClickFeedbackConfig::Init", static (id, row) =>
        {
            var item = new ClickFeedbackItem(id, row);
            if (item.activeTasks.Count != item.unactiveTasks.Count) WqDebug.LogError("[ClickFeedbackConfig] Init item.activeTasks.Count != item.unactiveTasks.Count. item = " + id);
            if (!Current._items.TryGetValue(item.objId, out var rows)) Current._items[item.objId] = rows = [];
            rows.Add(item);
        });
        ModelBinder.BindProp(nameof(ModelPropKey.UserTask), Current.Forget);
        ModelBinder.BindProp(nameof(ModelPropKey.CurrentMap), Current.Forget);
    }

    /// <summary>Another house is shown, or something in this one was mended.</summary>
    public void Forget(object? changed) => _checkItemKeys.Clear();

    /// <summary>The rows that answer this click now, beginning with any of them.</summary>
    public List<ClickFeedbackItem> GetItems(string objId, int clickCount, UserModel user)
    {
        if (!_items.TryGetValue(objId, out var rows)) return [];
        var check = _checkItemKeys.Add(objId);
        var start = Rng.Range(0, rows.Count);
        return [.. rows[start..].Concat(rows[..start]).Where(row => row.IsActive(check, user) && row.IsInClickCountArr(clickCount))];
    }
}

public sealed class ClickFeedbackItem(string id, WqJSONObject row)
{
    bool _active;

    public string id { get; } = id;

    /// <summary>A thing or a person.</summary>
    public string objId { get; } = row.GetString("obj", "");

    /// <summary>For people: whether the row is for when they are busy with one of the actions (false), or for when they are not (true).</summary>
    public bool mutex { get; } = row.GetInt("mutex", 0) != 0;
    public IReadOnlyList<string> actions { get; } = row.Texts("actions");

    /// <summary>Which clicks in a row are answered. A 0 stands for all between its neighbours, and at the end for all that follow.</summary>
    public IReadOnlyList<int> clickCounts { get; } = row.Numbers("clickCount");

    /// <summary>In pairs: answered after the one task and before the other.</summary>
    public IReadOnlyList<string> activeTasks { get; } = row.Texts("active");
    public IReadOnlyList<string> unactiveTasks { get; } = row.Texts("unactive");

    public IReadOnlyList<string> cutsceneIds { get; } = row.Texts("cutscene");

    /// <summary>The maps on which it is answered; empty: on all.</summary>
    public IReadOnlyList<string> unlockMaps { get; } = row.Texts("unlockMaps");

    public bool IsActive(bool check, UserModel user)
    {
        if (check) _active = user.IsActive(activeTasks, unactiveTasks) && (unlockMaps.Count == 0 || unlockMaps.Contains($"{user.CurrentMap}"));
        return _active;
    }

    public bool IsInClickCountArr(int count)
    {
        for (var i = 0; i < clickCounts.Count; i++)
        {
            if (clickCounts[i] == count) return true;
            if (clickCounts[i] > count) return i >= 2 && clickCounts[i - 1] == 0 && clickCounts[i - 2] < count;
            if (clickCounts[i] == 0 && i == clickCounts.Count - 1) return true;
        }
        return false;
    }

    public string RandomCutsceneId() => cutsceneIds.Count == 0 ? "" : cutsceneIds[Rng.Range(0, cutsceneIds.Count)];
}

namespace Brisklume;

/// <summary>Who can be named, and after which task.</summary>
public sealed class ObjectNameConfig
{
    public static ObjectNameConfig Current { get; private set; } = new();

    /// <summary>The task for each name; none is needed where it is empty.</summary>
    readonly Dictionary<string, string> _items = [];

    public static void Init()
    {
        Current = new();
        ConfigTable.ForEach(ConfigTable.Read("ObjectNameConfig", "ObjectNameConfig::Init"), "ObjectNameConfig::Init",
            static (name, row) => Current._items[name] = row.GetString("active", ""));
    }

    public bool IsUnlocked(string name, UserModel? user) => _items.TryGetValue(name, out var task) && user?.IsActive(task) == true;
}

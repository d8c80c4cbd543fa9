namespace Brisklume;

/// <summary>A booster in the table.</summary>
/// <param name="id">Its number within its kind.</param>
/// <param name="type">1 for those chosen before a level, 2 for those used on the board, as in <see cref="SysteItemType"/>.</param>
/// <param name="num">So many come with one purchase, at this price.</param>
/// <param name="UnlockLevel">The first level for which it can be used; 0 for none.</param>
/// <param name="InitNum">So many a new player has, and sees once the booster is open.</param>
public sealed record PropItem(int id, int type, int num, int price, int UnlockLevel, int InitNum);

/// <summary>What boosters cost, and from which level on they are open.</summary>
public sealed class PropConfig
{
    const string Reader = "PropConfig::Init";

    readonly List<PropItem> _items = [];

    public static PropConfig Current { get; private set; } = new();

    public IReadOnlyList<PropItem> items => _items;

    public static void Init()
    {
        Current = new();
        ConfigTable.ForEach(ConfigTable.Read("PropConf", Reader), Reader, static (_, row) => Current._items.Add(new(
            row.GetInt("id", 0), row.GetInt("type", 0), row.GetInt("num", 0), row.GetInt("price", 0), row.GetInt("unlockLv", 0), row.GetInt("initNum", 0))));
    }

    /// <summary>The first row counts.</summary>
    public PropItem? GetPropPayItem(int id, int type) => _items.Find(item => item.id == id && item.type == type);

    /// <summary>By a value of <see cref="StartPropType"/> or <see cref="PropsType"/>.</summary>
    public PropItem? GetPropItemByEnum(Enum value) =>
        GetPropPayItem(Convert.ToInt32(value), value is StartPropType ? (int)SysteItemType.StartProp : value is PropsType ? (int)SysteItemType.Prop : -1);

    public int GetPropInitNum(Enum value) => GetPropItemByEnum(value)?.InitNum ?? 0;

    /// <summary>Whether a booster is open to a player who has passed this level.</summary>
    public bool IsPropUnlock(Enum value, int level) => GetPropItemByEnum(value) is { UnlockLevel: > 0 and var unlock } && level + 1 >= unlock;
}

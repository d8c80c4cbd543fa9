namespace Brisklume;

public static class GiftListEnums
{
    public static readonly string[] fileNames = ["GiftList"];
}

/// <summary>What the player gets for stars that were spent.</summary>
public sealed class GiftListConfig
{
    GiftListItem? _defaultItem;
    readonly List<GiftListItem> _items = [];

    static GiftListConfig? _current;

    static GiftListConfig() => Runner.Resetting += static () => _current = null;

    public static GiftListConfig Current => _current ??= Read();

    /// <summary>After the last one, the same comes again and again.</summary>
    public GiftListItem? GetItem(int index) => index >= 0 && index < _items.Count ? _items[index] : _defaultItem;

    static GiftListConfig Read()
    {
        var config = new GiftListConfig();
        ConfigTable.ForEach(ConfigTable.Read("GiftList", "GiftListConfig::Init"), "GiftListConfig::Init", (key, row) =>
        {
            var item = new GiftListItem(row.GetInt("index", 0), Math.Max(row.GetInt("star", 0), 1), SystemAwardItem.ReadList(row.Get("awards")));
            if (key == "default") config._defaultItem = item;
            else config._items.Add(item);
        });
        config._items.Sort(static (a, b) => a.index.CompareTo(b.index));
        return config;
    }
}

/// <param name="star">How many stars must be spent for it.</param>
public sealed record GiftListItem(int index, int star, IReadOnlyList<SystemAwardItem> awardItems);

using WqKit;

namespace Brisklume;

/// <summary>What is in the chest of each day: first those of the table for new players, then the others round and round.</summary>
public sealed class VuzDailyBonusConfig
{
    const string Reader = "VuzDailyBonusConfig::Init";

    public static VuzDailyBonusConfig Current { get; private set; } = new();

    public IReadOnlyList<IReadOnlyList<VuzDailyBonusConfigItem>> fixedBonus { get; private init; } = [];
    public IReadOnlyList<IReadOnlyList<VuzDailyBonusConfigItem>> cycleBonus { get; private init; } = [];

    public static void Init() => Current = new() { fixedBonus = ReadData(DailyBonusEnums.fileNames[0]), cycleBonus = ReadData(DailyBonusEnums.fileNames[1]) };

    static List<VuzDailyBonusConfigItem>[] ReadData(string table)
    {
        var rows = new List<VuzDailyBonusConfigItem>();
        ConfigTable.ForEach(ConfigTable.Read(table, Reader), Reader, (_, row) =>
            rows.Add(new(row.GetInt("DayIndex", 1), row.GetInt("Weight", 1), row.Texts("Cutscene"), SystemAwardItem.ReadList(row.Get("Reward")))));
        return [.. Enumerable.Range(1, rows.Select(static row => row.dayIndex).DefaultIfEmpty().Max()).Select(day => rows.FindAll(row => row.dayIndex == day))];
    }

    /// <summary>One of the day's rows, drawn by weight. None when the player has all that is in them.</summary>
    public VuzDailyBonusConfigItem? GetAwardAtDay(int chest)
    {
        var rows = RowsOf(chest);
        var drawn = Rng.Range(0, rows.Sum(static row => row.weight));
        return rows.Find(row => (drawn -= row.weight) < 0);
    }

    /// <summary>What a chest to come holds in any case, and at least how much of it.</summary>
    public SystemAwardItem? GetCertainAward(int chest)
    {
        var rows = RowsOf(chest).ConvertAll(static row => row.awailableItems.ToArray());
        foreach (var award in rows.FirstOrDefault() ?? [])
        {
            var same = rows.ConvertAll(row => Array.Find(row, item => item.type == award.type && Equals(item.subType, award.subType)));
            if (same.TrueForAll(static item => item != null)) return same.MinBy(static item => item!.num);
        }
        return null;
    }

    List<VuzDailyBonusConfigItem> RowsOf(int chest)
    {
        var day = chest - 1;
        var rows = day < fixedBonus.Count ? fixedBonus[day] : cycleBonus.Count > 0 ? cycleBonus[day % cycleBonus.Count] : [];
        return [.. rows.Where(static row => row.weight > 0)];
    }
}

public sealed class VuzDailyBonusConfigItem(int dayIndex, int weight, IReadOnlyList<string> cutscenes, IReadOnlyList<SystemAwardItem> items)
{
    readonly int _weight = weight;

    public int dayIndex { get; } = dayIndex;

    /// <summary>Of what the player can still get; without anything of that it is never drawn.</summary>
    public int weight => awailableItems.Any() ? _weight : 0;

    /// <summary>Looks only of things that stand in the house, and that the player doesn't have.</summary>
    public IEnumerable<SystemAwardItem> awailableItems => items.Where(static item =>
        item.type != SysteItemType.Skin || item.subType is string key &&
        (key == SkinItem.Surprise || SkinConfig.Current.GetItem(key) is { } skin && GameManager.Instance?.User?.LacksSkin(skin) == true));

    /// <summary>One of the scenes that may follow, among people who live on this map by now; empty for none.</summary>
    public string CutsceneId =>
        StringUtil.GetRandomValue([.. cutscenes.Where(static scene => AssetUtility.GetActors(scene).All(static who => MapManager.Current?.LivesHere(who) == true))]) ?? "";
}

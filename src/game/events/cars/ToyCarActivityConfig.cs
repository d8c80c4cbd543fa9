using WqKit;

namespace Brisklume;

/// <summary>The tables of the toy-car race: who its rivals are, and what there is to win.</summary>
public sealed class ToyCarActivityConfig
{
    /// <param name="dailyMinPassCount">It is for players who passed at least so many levels on the last day on which they passed any.</param>
    /// <param name="npcGroups">Who drives each of the other cars.</param>
    public sealed record PlayerGroupConf(string groupId, int dailyMinPassCount, string[] npcGroups);

    /// <summary>Rivals of one kind. Two numbers are a range, with both of its ends.</summary>
    public sealed class NPCGroupConf(WqJSONObject row, int scoreMagnification) : RivalPace
    {
        readonly int _minLevels = row.GetInt("minDailyPass", 0), _maxLevels = row.GetInt("maxDailyPass", 0),
            _minPieces = row.GetInt("minPillowCountPerMission", 0), _maxPieces = row.GetInt("maxPillowCountPerMission", 0);

        public override int LevelTime { get; } = row.GetInt("refreshSpeed", 0) is > 0 and var minutes ? minutes : throw new FormatException("A level takes time.");
        public override int DrawLevelsOfDay() => Draw(_minLevels, _maxLevels);
        public override int DrawGain() => Draw(_minPieces, _maxPieces) * scoreMagnification;
    }

    /// <param name="score">Whoever gets so far has won it.</param>
    public sealed record PersonalAwardsConf(int id, int score, List<SystemAwardItem> awards);

    /// <summary>The busiest players come first, and the nearest gifts.</summary>
    readonly List<PlayerGroupConf> _playerGroups = [];
    readonly Dictionary<string, NPCGroupConf> _npcGroups = [];
    readonly List<PersonalAwardsConf> _personalAwards = [];
    readonly List<List<SystemAwardItem>> _teamAwards = [];

    public static ToyCarActivityConfig Current { get; private set; } = new();

    /// <summary>How far one red piece brings a car.</summary>
    public int scoreMagnification { get; private set; } = 1;

    /// <summary>Gifts along the way, the nearest first.</summary>
    public IReadOnlyList<PersonalAwardsConf> PersonalAwards => _personalAwards;

    public static void Init()
    {
        var conf = new ToyCarActivityConfig();
        conf.Read("ToyCarActivityCommonConf", (name, row) =>
        {
            if (name == nameof(scoreMagnification)) conf.scoreMagnification = row.GetInt("v0", 0);
        });
        conf.Read("ToyCarActivityNPCGroup", (id, row) => conf._npcGroups[id] = new(row, conf.scoreMagnification));
        conf.Read("ToyCarActivityPlayerGroup", (id, row) =>
        {
            string[] rivals = [row.GetString("NPCGroup1", ""), row.GetString("NPCGroup2", ""), row.GetString("NPCGroup3", ""), row.GetString("NPCGroup4", "")];
            if (Array.Find(rivals, rival => !conf._npcGroups.ContainsKey(rival)) is { } unknown) throw new FormatException($"There are no rivals '{unknown}'.");
            conf._playerGroups.Add(new(id, row.GetInt("DailyMinPassCount", 0), rivals));
        });
        conf._playerGroups.Sort(static (a, b) => b.dailyMinPassCount.CompareTo(a.dailyMinPassCount));
        conf.Read("ToyCarActivityPersonalAwards", (id, row) =>
            conf._personalAwards.Add(new(int.Parse(id, System.Globalization.CultureInfo.InvariantCulture), row.GetInt("score", 0), SystemAwardItem.ReadList(row.Get("awards")))));
        conf._personalAwards.Sort(static (a, b) => a.score.CompareTo(b.score));
        conf.Read("ToyCarActivityTeamAwards", (_, row) => conf._teamAwards.Add(SystemAwardItem.ReadList(row.Get("awards"))));
        Current = conf;
    }

    void Read(string table, Action<string, WqJSONObject> row)
    {
        const string reader = "ToyCarActivityConfig::Init";
        ConfigTable.ForEach(ConfigTable.Read(table, reader), reader, row);
    }

    /// <summary>Who hardly plays gets the second group from below.</summary>
    public PlayerGroupConf? GetPlayerGroupConf(int lastDayLevelPassedCount) =>
        _playerGroups.Find(group => group.dailyMinPassCount <= lastDayLevelPassedCount) ?? _playerGroups.ElementAtOrDefault(Math.Max(_playerGroups.Count - 2, 0));

    /// <summary>Those who drive the other cars, one after the other.</summary>
    public IEnumerable<NPCGroupConf> GetRivals(int lastDayLevelPassedCount) => GetPlayerGroupConf(lastDayLevelPassedCount)?.npcGroups.Select(id => _npcGroups[id]) ?? [];

    /// <summary>For the winner.</summary>
    public IReadOnlyList<SystemAwardItem> GetTeamAwards() => _teamAwards.Count > 0 ? _teamAwards[Rng.Range(0, _teamAwards.Count)] : [];
}

using WqKit;

namespace Brisklume;

/// <summary>The tables of the balloon race: who its rivals are, and what there is to win.</summary>
public sealed class BalloonActivityConfig
{
    /// <param name="dailyPassCount">It is for players who passed more levels than this on the last day on which they passed any.</param>
    /// <param name="npcGroups">Their rivals.</param>
    public sealed record PlayerGroupConf(string groupId, float dailyPassCount, string[] npcGroups);

    /// <summary>Rivals of one kind. Two numbers are a range, with both of its ends.</summary>
    public sealed class NPCGroupConf(WqJSONObject row) : RivalPace
    {
        public readonly int npcCount = row.GetInt("npcCount", 0);

        /// <summary>Special pieces before the first level, and those that a level brings.</summary>
        readonly int _minStartBombs = row.GetInt("minStartBombs", 0), _maxStartBombs = row.GetInt("maxStartBombs", 0),
            _minBombs = row.GetInt("minBombCountPerMission", 0), _maxBombs = row.GetInt("maxBombCountPerMission", 0);

        /// <summary>For how many minutes they play in a day, and how long after the day's beginning they begin at the latest.</summary>
        readonly int _minDuration = row.GetInt("minRefreshTimeDuration", 0), _maxDuration = row.GetInt("maxRefreshTimeDuration", 0),
            _latestStart = row.GetInt("refreshTime", 0);

        /// <summary>When a level brings the player so many, a rival gets as many for each whole hundred of these percent.</summary>
        readonly int _comboBombs = row.GetInt("comboJudgeBombCount", 0), _minCombo = row.GetInt("minComboBombPer", 0), _maxCombo = row.GetInt("maxComboBombPer", 0);

        public override int LevelTime { get; } = row.GetInt("refreshTimeGap", 0) is > 0 and var gap ? gap : throw new FormatException("A level takes time.");
        public override int DrawLevelsOfDay() => Draw(_minDuration, _maxDuration) / LevelTime;
        public override int DrawGain() => Draw(_minBombs, _maxBombs);
        public override int DrawStart() => Draw(0, _latestStart);
        public override int DrawLead() => Draw(_minStartBombs, _maxStartBombs);

        public int DrawCombo(int playersBombs) => playersBombs >= _comboBombs ? playersBombs * (Draw(_minCombo, _maxCombo) / 100) : 0;
    }

    /// <param name="rank">It is for the ranks down to this, from that of the row before.</param>
    public sealed record RankAwardsConf(int rank, List<SystemAwardItem> awards);

    /// <summary>The busiest players come first, and the best ranks.</summary>
    readonly List<PlayerGroupConf> _playerGroups = [];
    readonly Dictionary<string, NPCGroupConf> _npcGroups = [];
    readonly List<List<SystemAwardItem>> _baseAwards = [];
    readonly List<RankAwardsConf> _rankAwards = [];

    public static BalloonActivityConfig Current { get; private set; } = new();

    /// <summary>With so many special pieces one takes off.</summary>
    public int baseAwawrdBombCount { get; private set; }

    /// <summary>Which of two tables with gifts for taking off is in use.</summary>
    public const string BaseAwardsGroup = "B";

    public static void Init()
    {
        var conf = new BalloonActivityConfig();
        conf.Read("BalloonActivityCommonConf", (name, row) =>
        {
            if (name == "baseAwardBombCount") conf.baseAwawrdBombCount = row.GetInt("v0", 0);
        });
        conf.Read("BalloonActivityNPCGroup", (id, row) => conf._npcGroups[id] = new(row));
        conf.Read("BalloonActivityPlayerGroup", (id, row) =>
        {
            var rivals = row.Texts("NPCGroups");
            if (Array.Find(rivals, rival => !conf._npcGroups.ContainsKey(rival)) is { } unknown) throw new FormatException($"There are no rivals '{unknown}'.");
            conf._playerGroups.Add(new(id, row.GetFloat("DailyPassCount", 0), rivals));
        });
        conf._playerGroups.Sort(static (a, b) => b.dailyPassCount.CompareTo(a.dailyPassCount));
        conf.Read("BalloonActivityBaseAwards" + BaseAwardsGroup, (_, row) => conf._baseAwards.Add(SystemAwardItem.ReadList(row.Get("awards"))));
        conf.Read("BalloonActivityRankAwards", (_, row) => conf._rankAwards.Add(new(row.GetInt("rank", 0), SystemAwardItem.ReadList(row.Get("awards")))));
        conf._rankAwards.Sort(static (a, b) => a.rank.CompareTo(b.rank));
        Current = conf;
    }

    void Read(string table, Action<string, WqJSONObject> row)
    {
        const string reader = "BalloonActivityConfig::Init";
        ConfigTable.ForEach(ConfigTable.Read(table, reader), reader, row);
    }

    public PlayerGroupConf? GetPlayerGroupConf(int lastDayLevelPassedCount) =>
        _playerGroups.Find(group => group.dailyPassCount < lastDayLevelPassedCount) ?? _playerGroups.LastOrDefault();

    /// <summary>The rivals of somebody who passed so many levels on his last day, one after the other.</summary>
    public IEnumerable<NPCGroupConf> GetRivals(int lastDayLevelPassedCount) =>
        GetPlayerGroupConf(lastDayLevelPassedCount)?.npcGroups.SelectMany(id => Enumerable.Repeat(_npcGroups[id], _npcGroups[id].npcCount)) ?? [];

    /// <summary>For taking off.</summary>
    public IReadOnlyList<SystemAwardItem> GetBaseAwards() => _baseAwards.Count > 0 ? _baseAwards[Rng.Range(0, _baseAwards.Count)] : [];

    public IReadOnlyList<SystemAwardItem> GetRankAwards(int rank) => _rankAwards.Find(row => row.rank >= rank)?.awards ?? [];
}

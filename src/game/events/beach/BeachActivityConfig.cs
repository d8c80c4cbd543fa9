using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>The tables of the beach party: the levels of each castle, the treasure in it, and what shovels cost.</summary>
public sealed class BeachActivityConfig
{
    readonly List<int[]> _levels = [];
    readonly List<IReadOnlyList<SystemAwardItem>> _awards = [];
    readonly List<IReadOnlyList<string>> _velittaStandPoints = [];

    public static BeachActivityConfig Current { get; private set; } = new();

    /// <summary>Seconds until spent shovels are back, and the coins that bring them at once.</summary>
    public int energyRecoverSec { get; private set; }
    public int energyPrice { get; private set; }

    public static void Init()
    {
        var conf = new BeachActivityConfig();
        Read("BeachActivityCommonConf", (name, row) =>
        {
            if (name == nameof(energyRecoverSec)) conf.energyRecoverSec = row.GetInt("v0", 0);
            else if (name == nameof(energyPrice)) conf.energyPrice = row.GetInt("v0", 0);
        });
        Read("BeachActivityLevels", (_, row) => conf._levels.Add([.. (row.Get("levels")?.list ?? []).Select(static level => level!.i)]));
        Read("BeachActivityAwards", (_, row) => conf._awards.Add(SystemAwardItem.ReadList(row.Get("awards"))));
        Read("BeachVelittaStandPoint", (_, row) => conf._velittaStandPoints.Add(row.Texts("StandPoint")));
        Current = conf;

        static void Read(string table, Action<string, WqJSONObject> row)
        {
            const string reader = "BeachActivityConfig::Init";
            ConfigTable.ForEach(ConfigTable.Read(table, reader), reader, row);
        }
    }

    /// <summary>The levels of a castle in their order, and the treasure in it.</summary>
    public IReadOnlyList<int> GetLevels(int period) => period >= 0 && period < _levels.Count ? _levels[period] : [];
    public IReadOnlyList<SystemAwardItem> GetAwards(int period) => period >= 0 && period < _awards.Count ? _awards[period] : [];

    /// <summary>Where the player's hero may be when so many levels have been won.</summary>
    public IReadOnlyList<string> GetVelittaStandPoints(int wins) => wins < _velittaStandPoints.Count ? _velittaStandPoints[wins] : [];

    /// <summary>All places that depend on it.</summary>
    public IEnumerable<string> VelittaStandPoints => _velittaStandPoints.SelectMany(static points => points).Distinct();

    /// <summary>Or Arabic texts would turn the name round.</summary>
    const char FromLeftToRight = '\u200e';

    /// <summary>A level of the beach party has no number of its own: 2-3 is the third of the second castle. None for other levels.</summary>
    public string? GetLevelName(int level)
    {
        for (var period = 0; period < _levels.Count; period++)
            if (Array.IndexOf(_levels[period], level) is >= 0 and var number) return string.Create(CultureInfo.InvariantCulture, $"{FromLeftToRight}{period + 1}-{number + 1}");
        return null;
    }
}

/*
 * Init reads the tables in the order of DailyBonusEnums.fileNames and replaces Current with a new
 * object; until then Tables is an empty list.
 */
using WqKit;

namespace Brisklume;

[Unbuilt("the daily chest")]
public sealed class VuzDailyBonusConfig
{
    public static VuzDailyBonusConfig Current { get; private set; } = new();

    public IReadOnlyList<WqJSONObject?> Tables { get; private set; } = [];

    public static void Init() => Current = new() { Tables = [.. DailyBonusEnums.fileNames.Select(t => ConfigTable.Read(t, "VuzDailyBonusConfig::Init"))] };
}

[Unbuilt("what the player got from the daily chest")]
public sealed class VuzDailyBonusModel : CarriedSection;

using WqKit;

namespace Brisklume;

[Unbuilt("bonus levels and the birds that bring them")]
public sealed class BonusDataManager : CarriedSection
{
    public static BonusDataManager Instance { get; private set; } = new();

    public WqJSONObject? LevelEndBonus { get; private set; }
    public WqJSONObject? BirdsWeights { get; private set; }

    /// <summary>1 while a bonus level is offered in place of the next one.</summary>
    public int GameBonusBoxState => 0;

    /// <summary>The player's record in the bonus levels; none before the first.</summary>
    public LevelStatus? levelStatus => null;

    public static void Init() => Instance = new()
    {
        LevelEndBonus = ConfigTable.Read("LevelEndBonus", "BonusDataManager::Init"),
        BirdsWeights = ConfigTable.Read("BirdsWeights", "BonusDataManager::Init"),
    };

    public void PassBonusLevel(int level) { }
    public void Reset(UserModel user) => Reset();

    public int GetBonusLevel() => GameConfig.Instance?.GetBonusLevelList() is { Length: > 0 } levels ? levels[0].id : -1;
}

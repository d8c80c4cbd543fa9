/*
 * Derives the modes of a level from its targets once, in the constructor, and then only answers
 * questions about them. Several targets may lead to the same mode, which the set keeps once.
 * LevelController asks HasType to choose the mode code that it tracks when a level starts.
 */
namespace Brisklume;

public enum LevelModeType
{
    CollectItems, ExitMusicNote, SprawlJam, ReachLollipop, FindTreasure, FindMice, FindAntique, FindEnvelope, DoorAndKey, CollectCuckooClock, RedCarpet, ToyTrain,
}

/// <summary>What a level is about; it follows from its targets.</summary>
public sealed class LevelModeInfo
{
    readonly HashSet<LevelModeType> _types = [];

    public LevelModeInfo(IEnumerable<TargetModel> targets)
    {
        foreach (var target in targets) _types.UnionWith(Of(target));
    }

    /// <summary>
    /// One target can bring two modes: a red carpet also counts as collecting items. Its guarded
    /// case has to stand before the general Addition case, which would otherwise take it. Targets
    /// that match nothing add no mode, so the set may stay empty.
    /// </summary>
    static LevelModeType[] Of(TargetModel target) => target.type switch
    {
        ItemType.Collection => (CollectionType)target.subType switch
        {
            CollectionType.Mice => [LevelModeType.FindMice],
            CollectionType.Antique => [LevelModeType.FindAntique],
            CollectionType.ToyUnicorn => [LevelModeType.FindEnvelope],
            _ => [],
        },
        ItemType.Addition when target.subType == (int)AdditionType.RedCarpet => [LevelModeType.CollectItems, LevelModeType.RedCarpet],
        ItemType.Addition => [LevelModeType.CollectItems],
        ItemType.Element => (ElementType)target.subType switch
        {
            ElementType.MusicNote => [LevelModeType.ExitMusicNote],
            ElementType.Door => [LevelModeType.DoorAndKey],
            ElementType.CuckooClock => [LevelModeType.CollectCuckooClock],
            ElementType.TrainCarriage => [LevelModeType.ToyTrain],
            _ => [LevelModeType.CollectItems],
        },
        ItemType.Jam => [LevelModeType.SprawlJam],
        _ => [],
    };

    public bool HasType(LevelModeType type) => _types.Contains(type);
    /// <summary>
    /// True only if the level has them all; with no types given it is true as well.
    /// </summary>
    public bool HasTypes(params LevelModeType[] types) => types.All(_types.Contains);

    public override string ToString() => "LevelMode: " + string.Concat(_types.Select(static t => $"{t} ; "));
}

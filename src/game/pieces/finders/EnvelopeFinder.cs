namespace Brisklume;

/// <summary>Ice over a hidden unicorn, where a hit reaches it.</summary>
public sealed class EnvelopeFinder() : TargetFinder(FIND_TOYS)
{
    public override int GetCellPriority(CellModel cell, CellModel? fishCell) =>
        cell.obstacle is null or { isElimByBomb: true } && cell.element is { isElimByBomb: true } &&
        cell.addition is { IsIceLayer: true } && cell.collectionModel is { type: CollectionType.ToyUnicorn } ? Priority : Unwanted;
}

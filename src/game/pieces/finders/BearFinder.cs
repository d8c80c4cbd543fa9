namespace Brisklume;

/// <summary>Boxes that hide an antique; first those that one hit opens.</summary>
public sealed class BearFinder() : TargetFinder(FIND_TOYS)
{
    public override int GetCellPriority(CellModel cell, CellModel? fishCell) =>
        cell is not { element: { isAntiqueBox: true } box, collectionModel.type: CollectionType.Antique } ? Unwanted : box.hp == 1 ? Priority : Priority - 1;
}

namespace Brisklume;

/// <summary>Cells in which each layer holds one of certain kinds; a layer without a set may hold anything.</summary>
public sealed class CertainItemsFinder(
    HashSet<ObstacleType>? oTypes, HashSet<ElementType>? eTypes, HashSet<AdditionType>? aTypes, HashSet<CollectionType>? cTypes) : TargetFinder(DEFAULT_CERTAIN_ITEMS)
{
    /// <summary>One kind for each layer; none: it may hold anything.</summary>
    public CertainItemsFinder(ElementType eType = default, ObstacleType oType = default, AdditionType aType = default, CollectionType cType = default)
        : this(Only(oType), Only(eType), Only(aType), Only(cType)) { }

    static HashSet<T>? Only<T>(T type) where T : struct, Enum => type.Equals(default(T)) ? null : [type];

    public override int GetCellPriority(CellModel cell, CellModel? fishCell) =>
        oTypes?.Contains(cell.obstacle?.type ?? ObstacleType.None) != false &&
        (eTypes == null || cell.element is { } element && eTypes.Contains(element.type)) &&
        (aTypes == null || cell.addition is { } addition && aTypes.Contains(addition.type)) &&
        (cTypes == null || cell.collectionModel is { } collection && cTypes.Contains(collection.type)) ? Priority : Unwanted;
}

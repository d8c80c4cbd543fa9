namespace Brisklume;

/// <summary>One startle of a mouse: from where it runs, and to where.</summary>
public sealed class MouseModel(CollectionModel collectionModel, CellModel fromCell)
{
    public readonly CollectionModel collectionModel = collectionModel;
    public CellModel fromCell = fromCell;

    /// <summary>None as long as it has found no place to hide.</summary>
    public CellModel? toCell;

    public override string ToString() =>
        $"[MouseModel] cm:{collectionModel.pos} from:{fromCell.pos}" + (toCell == null ? "" : $" to:{toCell.pos}");
}

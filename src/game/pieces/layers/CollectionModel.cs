using WqKit;

namespace Brisklume;

/// <summary>A picture hidden under a rectangle of cells; it is collected once nothing covers it any more.</summary>
public sealed class CollectionModel
{
    public string name = "";

    /// <summary>Its target was told; it only still flies there.</summary>
    public bool isCollected;

    public readonly CollectionConfig conf;

    /// <summary>The cells that still hide it.</summary>
    public readonly HashSet<GridPosition> cellPos = [];

    /// <summary>The bottom left cell. Conveyor belts and mice change it.</summary>
    public int row, col;

    CollectionModel(CollectionConfig conf)
    {
        this.conf = conf;
        (row, col) = (conf.row, conf.col);
        SetName();
    }

    public CollectionType type => conf.type;
    public Vector2 dir => conf.dir;
    public int rowSpan => conf.rowSpan;
    public int colSpan => conf.colSpan;
    public OccurrenceType occurrence => conf.occurrence;
    public GridPosition pos => new(row, col);
    public GridRange range => new(row, col, rowSpan, colSpan);

    /// <summary>None when the rectangle reaches beyond the board.</summary>
    public static CollectionModel? Create(CollectionConfig conf, IReadOnlyList<IReadOnlyList<CellModel?>> cells)
    {
        var made = new CollectionModel(conf);
        for (var row = conf.row; row < conf.row + conf.rowSpan; row++)
            for (var col = conf.col; col < conf.col + conf.colSpan; col++)
            {
                if ((uint)row >= (uint)cells.Count || (uint)col >= (uint)cells[row].Count || cells[row][col] is not { } cell)
                {
                    WqDebug.LogError($"{made.name} is left out: there is no cell at {row}_{col} to hide it.");
                    return null;
                }
                if (made.IsHiddenBy(cell)) made.cellPos.Add(cell.pos);
            }
        return made;
    }

    bool IsHiddenBy(CellModel cell) => type switch
    {
        CollectionType.ToyUnicorn or CollectionType.ToyDuck => cell.HasAddition,
        CollectionType.Antique => cell.element is { isAntiqueBox: true },
        _ => false,
    };

    /// <summary>A cell lost what lay over it. Tells whether nothing hides the collection now.</summary>
    public bool CleanAddition(CellModel? cell)
    {
        if (cell == null) return false;

        cellPos.Remove(cell.pos);
        return cellPos.Count == 0 && type is CollectionType.ToyUnicorn or CollectionType.ToyDuck or CollectionType.Antique;
    }

    /// <summary>To call after a conveyor belt moved it.</summary>
    public void RefreshName()
    {
        SetName();
        if (type != CollectionType.Antique) return;
        cellPos.Clear();
        cellPos.Add(pos);
    }

    void SetName() => name = $"Collection.{row}_{col}";

    /// <summary>The name of its picture, or none.</summary>
    public string? GetResource() => type switch
    {
        CollectionType.ToyUnicorn or CollectionType.ToyDuck or CollectionType.Mice => type.ToString(),
        CollectionType.Antique => "SpineAntique",
        _ => null,
    };
}

namespace Brisklume;

/// <summary>What people call the things that lie on a board. Each name belongs to one layer of a cell.</summary>
public static class LayerNames
{
    /// <summary>By the names of the cell's members.</summary>
    public static readonly IReadOnlyDictionary<string, (ItemType Kind, Type Names)> Layers = new Dictionary<string, (ItemType, Type)>
    {
        ["element"] = (ItemType.Element, typeof(ElementType)),
        ["addition"] = (ItemType.Addition, typeof(AdditionType)),
        ["obstacle"] = (ItemType.Obstacle, typeof(ObstacleType)),
        ["collection"] = (ItemType.Collection, typeof(CollectionType)),
    };

    public static int? Number(Type names, string word) => Enum.IsDefined(names, word) && word != "None" ? (int)Enum.Parse(names, word) : null;
}

namespace Brisklume;

/// <summary>The layers of a board, the lowest first. Each is a holder that lies one unit nearer to the camera than the one before.</summary>
public enum GridHolderType
{
    Tiles = 1, Conveyors, DyeRug, Road, Jams, Addition, RedCarpet, Elements, Foams, Obstacles, Locks, Borders,

    /// <summary>Marks of touched cells, and effects without a layer of their own.</summary>
    Guides,

    OutElements,

    /// <summary>Holds nothing: what flies over the board is as near as this.</summary>
    GridEffects,

    Curtains,
}

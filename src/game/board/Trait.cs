namespace Brisklume;

/// <summary>What an item of the board can do, and which hits reach it.</summary>
[Flags]
public enum Trait
{
    /// <summary>Fixed: its hit points never change.</summary>
    Steady = 1,

    /// <summary>Leaves the board through an exit.</summary>
    Exitable = 1 << 1,

    /// <summary>The player may swap it.</summary>
    Swappable = 1 << 2,

    /// <summary>Falls and slides.</summary>
    Movable = 1 << 3,

    /// <summary>An ordinary piece, which matches others of its colour.</summary>
    MatchElement = 1 << 4,

    ElimByMatch = 1 << 5,

    /// <summary>Hit when a neighbour is eliminated by a match or a colour bomb.</summary>
    SideElimByMatch = 1 << 6,

    /// <summary>Hit when a neighbour is eliminated, by whatever it is.</summary>
    SideElimByPoint = 1 << 7,

    /// <summary>Hit by explosions.</summary>
    ElimByBomb = 1 << 8,

    /// <summary>Hit by the missiles of fireworks even when explosions do nothing.</summary>
    ElimByFireWork = 1 << 9,

    /// <summary>Hit by the spoon even when explosions do nothing.</summary>
    ElimBySpoon = 1 << 10,

    /// <summary>Under a piece: crushed when that dies.</summary>
    ElimOnUpDead = 1 << 11,

    /// <summary>Under a piece: crushed also when that is a blocker hit from the side.</summary>
    ElimBySideElimUp = 1 << 12,

    /// <summary>Over a piece: breaks when that is matched.</summary>
    ElimByMatchElimDown = 1 << 13,

    /// <summary>Over a piece: lets hits from the side through to it.</summary>
    ElimBySideElimDown = 1 << 14,

    /// <summary>Over a piece: lets all hits through to it.</summary>
    PassElim = 1 << 15,

    /// <summary>Over a piece: hides its colour, so that it matches nothing.</summary>
    CoverColor = 1 << 16,

    /// <summary>Over a piece: keeps it from sliding to the side.</summary>
    Reverse = 1 << 17,

    /// <summary>Ends the explosion of a line.</summary>
    BlockStripedBomb = 1 << 18,

    /// <summary>Stops the conveyor belt below it.</summary>
    BlockConveyor = 1 << 19,

    /// <summary>Hits take nothing off it.</summary>
    Invincible = 1 << 20,

    /// <summary>Lawnmowers of its colour pull it in.</summary>
    SupportMoveToLawnmower = 1 << 21,

    /// <summary>Acts when it has been hit so many times.</summary>
    Trigger = 1 << 22,

    /// <summary>Several hits from the side can reach it at once.</summary>
    MultiSideElim = 1 << 23,
}

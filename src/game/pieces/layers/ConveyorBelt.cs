using WqKit;

namespace Brisklume;

/// <summary>A closed loop of cells that moves on what lies there.</summary>
public sealed class ConveyorBelt
{
    bool? _canCarry;

    /// <summary>Each hands on to the next, and the last to the first.</summary>
    public readonly List<CellModel> conveyorCells = [];

    /// <summary>Some of it lies where the game is played now.</summary>
    public bool isActive { get; private set; } = true;

    public void RefreshActive(GridModel grid)
    {
        if (conveyorCells.Count > 0) isActive = CanCarry() && conveyorCells.Exists(grid.IsActiveCell);
    }

    /// <summary>A belt with a cell from which nothing could arrive never runs.</summary>
    bool CanCarry()
    {
        if (_canCarry is { } known) return known;

        var stuck = conveyorCells.Find(static cell => cell.conveyor is not { CanCarry: true });
        if (stuck != null) WqDebug.LogError($"The conveyor belt at {stuck.pos} stands still: it leads to no side there.");
        return (_canCarry = stuck == null).Value;
    }
}

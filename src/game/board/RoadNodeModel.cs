/*
 * Reads and writes the two open sides of a track piece, and turns them into the cells before and
 * after it. A train's way can be followed from piece to piece through NextGridPos, or backwards
 * through PreGridPos. Sides are kept as numbers, and a missing one reads as None.
 */
using WqKit;
using Side = Brisklume.RoadNodeModel.NextRoadNodeDirection;

namespace Brisklume;

/// <summary>A piece of a toy train's track, as a level has it.</summary>
public sealed class RoadNodeConfig
{
    public Side entrySide, exitSide;

    public RoadNodeConfig() { }

    public RoadNodeConfig(WqJSONObject json) =>
        (entrySide, exitSide) = ((Side)json.GetInt("entrySide", 0), (Side)json.GetInt("exitSide", 0));

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("exitSide", (int)exitSide);
        json.Add("entrySide", (int)entrySide);
        return json;
    }
}

/// <summary>A piece of a toy train's track.</summary>
public sealed class RoadNodeModel : ItemModel
{
    /// <summary>The sides of a cell, by the numbers that level files hold.</summary>
    public enum NextRoadNodeDirection { None, Up = 2, Down = 4, Left = 8, Right = 16 }

    public readonly Side entrySide, exitSide;

    public RoadNodeModel(RoadNodeConfig conf, int row, int col)
    {
        (entrySide, exitSide) = (conf.entrySide, conf.exitSide);
        SetPosition(row, col);
        // Made once from the starting cell; a later change of position does not alter it.
        name = $"RoadNode:{row}_{col}";
    }

    public GridPosition NextGridPos => GetNeighbour(exitSide);
    public GridPosition PreGridPos => GetNeighbour(entrySide);

    /// <summary>
    /// Rows grow upwards: from row 3, column 2, Up leads to row 4, column 2. None or an unlisted
    /// number gives the invalid position.
    /// </summary>
    GridPosition GetNeighbour(Side side) => side switch
    {
        Side.Up => new(row + 1, col),
        Side.Down => new(row - 1, col),
        Side.Left => new(row, col - 1),
        Side.Right => new(row, col + 1),
        _ => GridPosition.invalid,
    };

    public static Side GetReverseDirection(Side side) => side switch
    {
        Side.Up => Side.Down,
        Side.Down => Side.Up,
        Side.Left => Side.Right,
        Side.Right => Side.Left,
        _ => Side.None,
    };

    /// <summary>
    /// Tells whether two sides meet across a cell border, as an exit Up and an entry Down do. None
    /// is its own reverse, so two of them also pass.
    /// </summary>
    public static bool IsReverseDirection(Side side, Side other) => other == GetReverseDirection(side);

    public override string ToString() => name;
}

using WqKit;

namespace Brisklume;

// Walls are drawn as pieces at the corners where they meet, so that they join smoothly. A corner has two odd doubled coordinates.
public sealed partial class Grid
{
    readonly Dictionary<GridPosition, SceneObject> _bordersDict = [];

    void ShowWall(BorderModel wall)
    {
        foreach (var corner in EndsOf(wall))
            if (!_bordersDict.ContainsKey(corner)) ShowCorner(corner);
    }

    /// <summary>After a wall was broken or built.</summary>
    public void RefreshWall(BorderModel wall)
    {
        foreach (var corner in EndsOf(wall))
        {
            if (_bordersDict.Remove(corner, out var old)) old.Destroy();
            ShowCorner(corner);
        }
    }

    /// <summary>One that stands reaches from below to above, one that lies flat from left to right.</summary>
    static GridPosition[] EndsOf(BorderModel wall) => wall.key2 % 2 != 0
        ? [new(wall.key1 - 1, wall.key2), new(wall.key1 + 1, wall.key2)]
        : [new(wall.key1, wall.key2 - 1), new(wall.key1, wall.key2 + 1)];

    void ShowCorner(GridPosition corner)
    {
        var name = GetBorderContinuousName(corner.row, corner.col);
        if (name == "0000") return;
        var path = "Level/Border/border_" + name;
        if (AssetUtility.InstantiatePrefab(path, check: false) is not { } piece)
        {
            WqDebug.LogError("can not find border resource: " + path);
            return;
        }
        piece.Name = $"border_{corner.row}_{corner.col}";
        piece.SetParent(GetHolder(GridHolderType.Borders), keepWorld: false);
        GridMask.MaskObject(piece, true);
        piece.LocalPosition = new(corner.col * 0.5f, corner.row * 0.5f, 0);
        _bordersDict.Add(corner, piece);
    }

    /// <summary>Whether a wall leads up, right, down and left from a corner. It only shows between two cells.</summary>
    public string GetBorderContinuousName(int row, int col)
    {
        var (above, right) = ((row + 1) / 2, (col + 1) / 2);
        var (aboveRight, aboveLeft) = (IsCellValid(above, right), IsCellValid(above, right - 1));
        var (belowRight, belowLeft) = (IsCellValid(above - 1, right), IsCellValid(above - 1, right - 1));
        return Arm(aboveRight && aboveLeft, row + 1, col) + Arm(aboveRight && belowRight, row, col + 1)
            + Arm(belowRight && belowLeft, row - 1, col) + Arm(aboveLeft && belowLeft, row, col - 1);

        string Arm(bool between, int key1, int key2) => between && model.GetBorder(key1, key2) != null ? "1" : "0";
    }

    bool IsCellValid(int row, int col) => model.GetCellAt(row, col) is { isShaft: false };
}

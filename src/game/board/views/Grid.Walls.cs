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
        if (!wall.IsSteady && IsCellValid(wall.key1 >> 1, wall.key2 >> 1) && IsCellValid((wall.key1 + 1) >> 1, (wall.key2 + 1) >> 1)) ShowPlank(wall);
    }

    // ---- what can be broken is nailed up

    const float PlankFalls = 0.4f;

    readonly Dictionary<BorderModel, Skeleton> _planks = [];

    void ShowPlank(BorderModel wall)
    {
        if (AssetUtility.InstantiatePrefab("Level/Border/plank") is not { } made || made.Get<Skeleton>() is not { } plank) return;
        made.Name = $"plank_{wall.key1}_{wall.key2}";
        made.SetParent(GetHolder(GridHolderType.Borders), keepWorld: false);
        GridMask.MaskObject(made, true);
        made.LocalPosition = new(wall.key2 * 0.5f, wall.key1 * 0.5f, -0.01f);
        plank.Skin = LookOf(wall);
        _planks[wall] = plank;
    }

    /// <summary>It cracks before it breaks.</summary>
    static string LookOf(BorderModel wall) => Math.Clamp(wall.Hp, 1, 3) + (wall.key2 % 2 != 0 ? "_up" : "");

    public void ShowWallHit(BorderModel wall)
    {
        if (wall.CanRemove) RefreshWall(wall);
        if (!_planks.TryGetValue(wall, out var plank)) return;
        EffectController.current?.ShowEffectAndDestroy(wall.CanRemove ? "Effects/Particle/Border/border_break" : "Effects/Particle/Border/border_hit", plank.Object.LocalPosition with { Z = 0 });
        plank.Play(wall.CanRemove ? "break" : "strike");
        if (!wall.CanRemove)
        {
            plank.Skin = LookOf(wall);
            return;
        }
        _planks.Remove(wall);
        After(PlankFalls, () => plank.Object.Destroy());
    }

    /// <summary>After a wall was broken or built.</summary>
    void RefreshWall(BorderModel wall)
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

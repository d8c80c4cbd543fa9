using WqKit;

namespace Brisklume;

/// <summary>
/// Shows how foam creeps into a cell. From each side where there is foam a mask moves in and uncovers what the foam will look like; puffs
/// at its edge hide where it ends.
/// </summary>
sealed class FoamSprawl
{
    /// <summary>Cells in a second, and how far the foam has come when it is first seen.</summary>
    const float MOVE_SPEED = 2, Ahead = 0.1f;

    /// <summary>The nearer covers what is behind, and a mask is drawn before what it confines.</summary>
    const float MaskDepth = -0.001f, FoamDepth = -0.01f, UnmaskedDepth = -0.02f, PuffDepth = -0.03f;

    const int Filled = 15;
    static readonly Mask Uncovered = new(MaskMode.Inside, 14);

    readonly CornerItemGridModel _corners;
    readonly SceneObject _holder;

    /// <param name="sources">The sides on which there is foam.</param>
    public FoamSprawl(Grid board, GridPosition cell, List<Vector2> sources)
    {
        _corners = board.cornerItemGrid!.model;
        _holder = new("Sprawl", board.GetHolder(GridHolderType.Foams)) { LocalPosition = new(cell.col, cell.row, 0) };
        for (var up = 0; up <= 1; up++)
            for (var right = 0; right <= 1; right++)
                AddPiece(_corners.GetItemID(new(cell.row + up, cell.col + right)), _holder, new(right - 0.5f, up - 0.5f, FoamDepth), Uncovered);
        foreach (var source in sources) Creep(-source, WayFrom(sources.Count), SecondsFrom(sources.Count));
    }

    /// <summary>Foam from several sides meets halfway.</summary>
    static float WayFrom(int sources) => sources switch { 3 => 0.5f, 4 => 0.4f, _ => 1 };

    public static float SecondsFrom(int sources) => (WayFrom(sources) - Ahead) / MOVE_SPEED;

    public void End() => _holder.Destroy();

    /// <summary>The middle of its puffs is the edge of the mask. At the end they lie where the foam has its own.</summary>
    void Creep(Vector2 way, float length, float seconds)
    {
        const float radius = 0.2f, small = 0.6f, apart = 0.3f, bulge = 0.07f;
        var across = new Vector2(way.Y, way.X);
        var start = way * (Ahead - 0.5f - radius);
        var edge = new SceneObject("Edge", _holder) { LocalPosition = new(start, 0) };
        // It reaches back over the cell that the foam comes from, and over the rims at its sides.
        var scale = new Vector3(Vector2.Abs(way) * 2 + Vector2.Abs(across) * 1.2f, 1);
        AddPiece(Filled, edge, new(-way, MaskDepth), Uncovered with { Mode = MaskMode.Write }).LocalScale = scale;
        AddPiece(Filled, edge, new(-way, UnmaskedDepth), GridMask.Inside with { Mode = MaskMode.Write }).LocalScale = scale;
        for (var i = -1; i <= 1; i++)
        {
            if (AssetUtility.InstantiatePrefab("Level/Foam/FoamBlur") is not { } puff) continue;
            puff.SetParent(edge, keepWorld: false);
            puff.LocalPosition = new(across * i * apart + (i == 0 ? way * bulge : default), PuffDepth);
            puff.LocalScale = new(small);
            puff.RunAction(new WqScaleTo(seconds, 1));
            GridMask.MaskObject(puff, true);
        }
        edge.RunAction(new WqMoveTo(seconds, new(start + way * (length - Ahead), 0)));
    }

    SceneObject AddPiece(int id, SceneObject parent, Vector3 at, Mask mask)
    {
        var piece = _corners.itemChecker.CreateCornerItem(id) ?? new("Missing");
        piece.SetParent(parent, keepWorld: false);
        piece.LocalPosition = at;
        GridMask.Set(piece, mask);
        return piece;
    }
}

namespace Brisklume;

/// <summary>Marks where the board is seen: its cells, as far as the camera shows them. What is masked appears nowhere else.</summary>
public sealed class GridMask : Drawable
{
    /// <summary>So far it is from the cells to the frame, under which pieces come and go.</summary>
    const float UnderFrame = 0.05f;

    /// <summary>Confines what wears it to the board.</summary>
    public static readonly Mask Inside = new(MaskMode.Inside, 2);

    public GridMask() => Mask = Inside with { Mode = MaskMode.Write };

    /// <summary>Confines a thing to the board, or lets it be seen everywhere. Without a board all shows.</summary>
    public static void MaskObject(SceneObject o, bool masked) =>
        Set(o, masked && LevelController.current.Alive()?.gridMask.Alive() is not null ? Inside : default);

    /// <summary>Gives all of a tree this mask.</summary>
    public static void Set(SceneObject o, Mask mask)
    {
        foreach (var component in o.Components)
            if (component is Drawable shown) shown.Mask = mask;
        foreach (var child in o.Children) Set(child, mask);
    }

    protected override void Draw(DrawList list)
    {
        if (LevelController.current.Alive() is not { level.currGrid: { } grid } level) return;
        var window = level.gridCamera.viewport;
        var (min, max, seen) = (window.Min, window.Max, window.range);
        for (var row = seen.minRow; row <= seen.maxRow; row++)
            for (var col = seen.minCol; col <= seen.maxCol; col++)
                if (grid.IsVisibleAt(row, col))
                    list.Add(Object.World, Picture.White,
                        new(Edge(col - 0.5f, min.X, -1, row, col - 1), Edge(row - 0.5f, min.Y, -1, row - 1, col)),
                        new(Edge(col + 0.5f, max.X, 1, row, col + 1), Edge(row + 0.5f, max.Y, 1, row + 1, col)), Color);

        // Where no cell follows, or the window cuts this one, it goes on below the frame.
        float Edge(float edge, float window, int side, int nextRow, int nextCol)
        {
            var end = side * edge + (grid.IsVisibleAt(nextRow, nextCol) ? 0 : UnderFrame);
            return side * MathF.Min(end, side * window + UnderFrame);
        }
    }
}

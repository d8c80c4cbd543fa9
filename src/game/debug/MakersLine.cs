namespace Brisklume;

/// <summary>What the makers' tools draw over the game. It can be seen on any ground.</summary>
public static class MakersLine
{
    const float Width = 7, Rim = 5;

    /// <summary>A line in the object's plane, in its units.</summary>
    public static void Draw(SceneObject on, Color color, Vector2 from, Vector2 to)
    {
        var beyond = Vector2.Normalize(to - from) * Rim / 2 / Picture.PixelsPerUnit;
        Add(on, Color.Parse("#1c2127"), Width + Rim, 0, from - beyond, to + beyond);
        Add(on, color, Width, 1, from, to);
    }

    static void Add(SceneObject on, Color color, float width, int order, Vector2 from, Vector2 to)
    {
        var line = new SceneObject("Line", on).Add<Line>();
        (line.Color, line.Width, line.SortingLayer, line.Order) = (color, width, "AboveGrid", order);
        line.Points.AddRange([from * Picture.PixelsPerUnit, to * Picture.PixelsPerUnit]);
    }
}

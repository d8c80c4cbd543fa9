namespace WqKit;

/// <summary>The eight directions of boards and maps, by the numbers that level files hold.</summary>
public enum Direction { None, Up, Down, Left, Right, LeftUp, RightUp, LeftDown, RightDown }

/// <summary>Directions as numbers and as steps of one, y going up.</summary>
public static class DirectionUtil
{
    static readonly Vector2[] Steps = [default, new(0, 1), new(0, -1), new(-1, 0), new(1, 0), new(-1, 1), new(1, 1), new(-1, -1), new(1, -1)];

    static readonly Direction[] Opposites =
    [
        Direction.None, Direction.Down, Direction.Up, Direction.Right, Direction.Left,
        Direction.RightDown, Direction.LeftDown, Direction.RightUp, Direction.LeftUp,
    ];

    public static Vector2 v2None => default;
    public static Vector2 v2LeftUp => dirToV2(Direction.LeftUp);
    public static Vector2 v2RightUp => dirToV2(Direction.RightUp);
    public static Vector2 v2LeftDown => dirToV2(Direction.LeftDown);
    public static Vector2 v2RightDown => dirToV2(Direction.RightDown);

    public static Vector2 dirToV2(Direction direction) => intToV2((int)direction);
    public static Vector2 intToV2(int number) => Steps[(int)intToDir(number)];
    public static Direction intToDir(int number) => number is > 0 and <= 8 ? (Direction)number : Direction.None;
    public static int dirToInt(Direction direction) => (int)direction;

    /// <summary>The direction of a step of one; none for any other vector.</summary>
    public static Direction v2ToDir(Vector2 step)
    {
        for (var i = 1; i < Steps.Length; i++)
            if (Vector2.DistanceSquared(Steps[i], step) < 1e-10f) return (Direction)i;
        return Direction.None;
    }

    public static int v2ToInt(Vector2 step) => (int)v2ToDir(step);

    public static Direction GetOppositeDiretion(Direction direction) => Opposites[(int)intToDir((int)direction)];

    public static bool isSameLine(Direction a, Direction b) => a == b || a == GetOppositeDiretion(b);
}

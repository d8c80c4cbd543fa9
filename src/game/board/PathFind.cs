namespace Brisklume;

/// <summary>Looks for the shortest way over a table of cells, by steps to the four sides. A cell with 0 blocks the way.</summary>
public sealed class PathFind
{
    /// <summary>A cell that the search has come to, after f steps; at least g more lead to the end.</summary>
    sealed record Node(GridPosition At, int f, int g, Node? Father)
    {
        public int h => f + g;
    }

    static readonly GridPosition[] Neighbours = [new(0, 1), new(0, -1), new(-1, 0), new(1, 0)];

    /// <summary>The way that was found, with both ends.</summary>
    public List<GridPosition> astarPathList { get; } = [];
    public int astarPathCount => astarPathList.Count;

    /// <summary>Whether there is a way. It doesn't matter what is where it begins.</summary>
    public bool AStarSearch(int[,] map, GridPosition start, GridPosition end)
    {
        astarPathList.Clear();
        if (IsBlocked(map, end)) return false;
        var seen = new bool[map.GetLength(0), map.GetLength(1)];
        var open = new List<Node> { NodeAt(start, null) };
        seen[start.row, start.col] = true;
        while (open.Count > 0)
        {
            var current = open.MinBy(static node => node.h)!;
            if (current.At == end)
            {
                for (var node = current; node != null; node = node.Father) astarPathList.Insert(0, node.At);
                return true;
            }
            open.Remove(current);
            foreach (var step in Neighbours)
            {
                var next = current.At.Add(step.row, step.col);
                if (!Contains(map, next) || seen[next.row, next.col] || IsBlocked(map, next)) continue;
                seen[next.row, next.col] = true;
                open.Add(NodeAt(next, current));
            }
        }
        return false;

        Node NodeAt(GridPosition at, Node? father) => new(at, father?.f + 1 ?? 0, at.DistanceTo(end.row, end.col), father);
    }

    static bool Contains(int[,] map, GridPosition at) => (uint)at.row < (uint)map.GetLength(0) && (uint)at.col < (uint)map.GetLength(1);
    static bool IsBlocked(int[,] map, GridPosition at) => Contains(map, at) && map[at.row, at.col] == 0;
}

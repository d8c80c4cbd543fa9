using WqKit;

namespace Brisklume;

/// <summary>
/// The colours of a board while they are being dealt: some are settled, some are still open. It knows which colour would make a ready
/// match somewhere, and how to lay out a move.
/// </summary>
public sealed class ColorGraph
{
    public sealed class Node(CellModel cell)
    {
        public CellModel Cell => cell;
        public ElementColor Color;

        /// <summary>Its colour isn't given by the board. It may have one by now.</summary>
        public bool Open;

        /// <summary>How likely each colour is, by its number; none for a settled one.</summary>
        public int[] Weights = [];

        internal int Options;
    }

    readonly Node?[,] _nodes;
    readonly GridRange _range;

    /// <param name="newNode">Makes the node of a cell, or none if its colour plays no part.</param>
    public ColorGraph(GridModel grid, GridRange range, Func<CellModel, Node?> newNode)
    {
        (Grid, _range) = (grid, range);
        _nodes = new Node?[Math.Max(0, range.rowSpan), Math.Max(0, range.colSpan)];
        for (var row = 0; row < _nodes.GetLength(0); row++)
            for (var col = 0; col < _nodes.GetLength(1); col++)
                if (grid.GetCellAt(range.minRow + row, range.minCol + col) is { } cell && newNode(cell) is { } node)
                {
                    _nodes[row, col] = node;
                    Nodes.Add(node);
                }
    }

    public GridModel Grid { get; }
    public List<Node> Nodes { get; } = [];
    public Node? this[int row, int col] => _range.Contains(row, col) ? _nodes[row - _range.minRow, col - _range.minCol] : null;

    bool Has(int row, int col, ElementColor color) => this[row, col]?.Color == color;

    /// <summary>Whether the colour would complete a line or a square there.</summary>
    public bool MakesMatch(Node node, ElementColor color)
    {
        var (row, col) = (node.Cell.row, node.Cell.col);
        if (Line(0, 1) || Line(1, 0)) return true;
        if (!GameConfig.MATCH_FOURSQUARE) return false;
        bool up = Has(row + 1, col, color), down = Has(row - 1, col, color), left = Has(row, col - 1, color), right = Has(row, col + 1, color);
        return up && right && Has(row + 1, col + 1, color) || up && left && Has(row + 1, col - 1, color)
            || down && right && Has(row - 1, col + 1, color) || down && left && Has(row - 1, col - 1, color);

        bool Line(int dRow, int dCol)
        {
            bool before = Has(row - dRow, col - dCol, color), after = Has(row + dRow, col + dCol, color);
            return before && after || before && Has(row - 2 * dRow, col - 2 * dCol, color) || after && Has(row + 2 * dRow, col + 2 * dCol, color);
        }
    }

    /// <summary>Whether the node has this colour, or could still take it.</summary>
    public bool CanFormColor(Node node, ElementColor color) =>
        node.Color == color || node.Open && node.Weights.ElementAtOrDefault((int)color) > 0 && !MakesMatch(node, color);

    /// <summary>
    /// Gives every open node without a colour one that makes no match, those with the fewest choices first.
    /// False when one has none left.
    /// </summary>
    /// <param name="draw">Chooses among the weights that are left, and may change what others have to choose from.</param>
    public bool Fill(Func<Node, int[], ElementColor> draw)
    {
        var left = Nodes.FindAll(static n => n is { Open: true, Color: ElementColor.None });
        foreach (var node in left) node.Options = CountOptions(node);
        var weights = new int[(int)ElementColor.Popcorn + 1];
        while (left.Count > 0)
        {
            var next = 0;
            for (var i = 1; i < left.Count; i++)
                if (left[i].Options < left[next].Options) next = i;
            var node = left[next];
            left.RemoveAt(next);
            var any = false;
            for (var c = 0; c < weights.Length; c++)
            {
                weights[c] = c < node.Weights.Length && node.Weights[c] > 0 && !MakesMatch(node, (ElementColor)c) ? node.Weights[c] : 0;
                any |= weights[c] > 0;
            }
            if (!any) return false;
            node.Color = draw(node, weights);
            foreach (var other in left)
                if (Math.Abs(other.Cell.row - node.Cell.row) + Math.Abs(other.Cell.col - node.Cell.col) <= 2) other.Options = CountOptions(other);
        }
        return true;
    }

    int CountOptions(Node node)
    {
        var count = 0;
        for (var c = 1; c < node.Weights.Length; c++)
            if (node.Weights[c] > 0 && !MakesMatch(node, (ElementColor)c)) count++;
        return count;
    }

    /// <summary>
    /// Lays out a move somewhere in a part of the board: three cells of one colour, of which one only has to be swapped into line.
    /// </summary>
    /// <param name="colors">The colours to choose from.</param>
    /// <param name="mayTake">Whether the nodes that don't have the colour yet may all get it.</param>
    public bool TryMakeMove(GridRange area, IReadOnlyList<ElementColor> colors, Func<List<Node>, ElementColor, bool> mayTake)
    {
        var bases = Nodes.FindAll(n => area.Contains(n.Cell.pos) && CanSwap(n.Cell));
        bases.RandomShuffle();
        var firstColor = Rng.Range(0, colors.Count);
        foreach (var node in bases)
            for (var i = 0; i < colors.Count; i++)
                if (colors[(firstColor + i) % colors.Count] is var color && color != node.Color && TryMakeMove(area, node, color, mayTake)) return true;
        return false;
    }

    /// <summary>Pieces behind a closed curtain may be dealt anew, but the player can't move them.</summary>
    static bool CanSwap(CellModel cell) => cell is { swapable: true, curtain: null or { isOpen: true } };

    static readonly (int row, int col)[] Sides = [(1, 0), (0, 1), (-1, 0), (0, -1)];

    bool TryMakeMove(GridRange area, Node node, ElementColor color, Func<List<Node>, ElementColor, bool> mayTake)
    {
        var first = Rng.Range(0, Sides.Length);
        for (var i = 0; i < Sides.Length; i++)
        {
            var (row, col) = Sides[(first + i) % Sides.Length];
            if (At(row, col) is not { Cell.isElimByMatch: true } partner || !CanSwap(partner.Cell) || Grid.IsBorderBlock(node.Cell, partner.Cell)) continue;
            foreach (var (dRow, dCol) in Sides)
                if ((dRow, dCol) != (row, col) && TryLine(partner, At(dRow, dCol), At(2 * dRow, 2 * dCol))) return true;
            if (TryLine(partner, At(col, row), At(-col, -row))) return true;
        }
        return false;

        Node? At(int dRow, int dCol) => area.Contains(node.Cell.row + dRow, node.Cell.col + dCol) ? this[node.Cell.row + dRow, node.Cell.col + dCol] : null;

        bool TryLine(Node partner, Node? a, Node? b)
        {
            if (a is not { Cell.isElimByMatch: true } || b is not { Cell.isElimByMatch: true }) return false;
            var changed = new List<Node>(3);
            foreach (var n in (ReadOnlySpan<Node>)[partner, a, b])
                if (n.Color != color) changed.Add(n);
            if (changed.Exists(static n => !n.Open) || !mayTake(changed, color)) return false;
            var before = changed.ConvertAll(static n => n.Color);
            foreach (var n in changed) n.Color = color;
            if (!changed.Exists(n => MakesMatch(n, color))) return true;
            for (var i = 0; i < changed.Count; i++) changed[i].Color = before[i];
            return false;
        }
    }
}

using WqKit;

namespace Brisklume;

// A board without a move is dealt anew.
public sealed partial class Matcher
{
    const int MostMoves = 4, MostDeals = 200;

    /// <summary>
    /// Gives the plain pieces of the visible board new places, so that nothing matches yet and there are a few moves. It finds no arrangement
    /// after so many deals: then every piece stays.
    /// </summary>
    /// <param name="swapped">Gets the cells that took part.</param>
    public bool Shuffle(GridModel grid, List<CellModel> swapped)
    {
        foreach (var cell in new ActiveCellWalk(grid))
            if (cell is { CanShuffle: true, element.combo: ElementCombo.Normal }) swapped.Add(cell);
        var taking = swapped.ToHashSet();
        var pieces = swapped.ToLookup(static c => c.element!.color, static c => c.element!);
        for (var deal = 0; deal < MostDeals; deal++)
            if (Deal(grid, taking, pieces) is { } graph)
            {
                PutPieces(graph, pieces);
                return true;
            }
        return false;
    }

    static ColorGraph? Deal(GridModel grid, HashSet<CellModel> taking, ILookup<ElementColor, ElementModel> pieces)
    {
        // What is left of each colour is also how likely it comes next.
        var pool = new int[(int)ElementColor.Popcorn + 1];
        foreach (var color in pieces) pool[(int)color.Key] = color.Count();
        var colors = pieces.Select(static c => c.Key).ToList();
        colors.RandomShuffle();

        var graph = new ColorGraph(grid, grid.activeRange, cell =>
            taking.Contains(cell) ? new(cell) { Open = true, Weights = pool } :
            cell.available && cell.HasElement ? new(cell) { Color = cell.matchable ? cell.showedColor : ElementColor.None } : null);
        var moves = 0;
        while (moves < MostMoves && graph.TryMakeMove(grid.activeRange, colors, Take)) moves++;
        return moves > 0 && graph.Fill(Draw) ? graph : null;

        bool Take(List<ColorGraph.Node> nodes, ElementColor color)
        {
            // A colour that was dealt once stays where it is.
            if (nodes.Count == 0 || nodes.Count > pool[(int)color] || nodes.Exists(static n => n.Color != ElementColor.None)) return false;
            if (nodes.Exists(n => graph.MakesMatch(n, color))) return false;
            pool[(int)color] -= nodes.Count;
            return true;
        }

        ElementColor Draw(ColorGraph.Node node, int[] weights)
        {
            var color = MathUtil.RandomByWeight(weights);
            pool[color]--;
            return (ElementColor)color;
        }
    }

    static void PutPieces(ColorGraph graph, ILookup<ElementColor, ElementModel> pieces)
    {
        var left = pieces.ToDictionary(static c => c.Key, static c => new Queue<ElementModel>(c));
        foreach (var node in graph.Nodes)
            if (node.Open) Engine.ReplaceCellElement(node.Cell, left[node.Color].Dequeue());
    }
}

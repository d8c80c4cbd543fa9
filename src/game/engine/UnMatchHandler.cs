using WqKit;

namespace Brisklume;

/// <summary>Colours what a level leaves open, so that nothing matches yet, and wherever the camera will look there is a move.</summary>
public sealed class UnMatchHandler
{
    const int MostTries = 30;

    /// <summary>The colours of the board that was prepared last.</summary>
    public ColorGraph? graph { get; private set; }

    public void UnmatchAll(GridModel grid)
    {
        var weights = Engine.GetDefaultColorWeights();
        for (var tries = 1; ; tries++)
        {
            graph = new(grid, grid.range, cell => NewNode(cell, weights));
            ColorGroups(graph, weights);
            var filled = graph.Fill(static (_, left) => (ElementColor)MathUtil.RandomByWeight(left));
            if (filled && Areas(grid).All(area => MakeMove(graph, area, weights))) break;
            if (tries < MostTries) continue;
            // A board without room for a move is left as it is.
            if (filled) break;
            Log.Error($"No colours were found for a board of {grid.rowSpan} x {grid.colSpan} on which nothing matches");
            FillAnyhow(graph, weights);
            break;
        }
        WriteColors(graph);
    }

    static ColorGraph.Node? NewNode(CellModel cell, int[] weights)
    {
        if (cell is not { available: true, element: { } element } || !cell.swapable && !element.isElimByMatch || element.position != cell.pos) return null;
        var node = new ColorGraph.Node(cell) { Color = element.color, Open = element.color == ElementColor.None && element.isElimByMatch };
        if (!node.Open) return node;
        node.Weights = weights;
        if (element.isJelly || weights[(int)ElementColor.MagicMirror] == 0) return node;
        node.Weights = [.. weights];
        node.Weights[(int)ElementColor.MagicMirror] = 0;
        return node;
    }

    /// <summary>Jellies of a group get one colour, and different groups different ones as long as there are enough.</summary>
    static void ColorGroups(ColorGraph graph, int[] weights)
    {
        var colors = new List<ElementColor>();
        foreach (var group in graph.Nodes.Where(static n => n.Cell.element is { isJelly: true, subType: (int)JellyType.ColorGroup }).GroupBy(static n => n.Cell.element!.colorGroupId))
        {
            if (colors.Count == 0) colors = UsedColors(weights);
            if (colors.Count == 0) return;
            var i = Rng.Range(0, colors.Count);
            foreach (var node in group) (node.Color, node.Open) = (colors[i], false);
            colors.RemoveAt(i);
        }
    }

    internal static List<ElementColor> UsedColors(int[] weights) => [.. Enumerable.Range(0, weights.Length).Where(i => weights[i] > 0).Select(static i => (ElementColor)i)];

    /// <summary>Where a player will need a move: on a board that scrolls only where the camera comes to rest at first.</summary>
    static IEnumerable<GridRange> Areas(GridModel grid)
    {
        var camera = grid.cameraInfo;
        if (!camera.IsScrollType) return camera.points.Select(static p => p.cellRangeBelongToThisPoint);
        var first = Math.Abs(camera.cameraSequenceLevelBegin[^1]);
        return camera.points.Where(p => p.predefinedId == first).Select(static p => p.cellRangeBelongToThisPoint);
    }

    /// <summary>An area without room for any move at all, as in a lesson's corner, needs none.</summary>
    static bool MakeMove(ColorGraph graph, GridRange area, int[] weights) =>
        !graph.Nodes.Exists(n => n.Open && area.Contains(n.Cell.pos))
        || graph.TryMakeMove(area, UsedColors(weights), (nodes, color) => nodes.TrueForAll(n => n.Weights.ElementAtOrDefault((int)color) > 0));

    static void FillAnyhow(ColorGraph graph, int[] weights)
    {
        foreach (var node in graph.Nodes)
            if (node is { Open: true, Color: ElementColor.None }) node.Color = (ElementColor)MathUtil.RandomByWeight(weights);
    }

    static void WriteColors(ColorGraph graph)
    {
        var marked = Engine.Instance.level is { confUnmatchColors: null, itemGeneratorManager: { } manager } ? manager.GetAvailableElementColorsWithMarkedJelly() : null;
        foreach (var node in graph.Nodes)
        {
            var element = node.Cell.element!;
            if (element.isBomb) continue;
            if (node.Open && element.isJelly && marked?.GetValueOrDefault(node.Color)?.RandomMarked() == true)
            {
                var (row, col) = (element.row, element.col);
                node.Cell.ReplaceElement(element = ElementModel.CreateMarkedJelly(node.Color));
                element.SetPosition(row, col);
            }
            element.color = node.Color;
        }
    }
}

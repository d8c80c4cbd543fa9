using System.Text.Json.Nodes;

namespace Packer;

/// <summary>A board drawn as rows of symbols, the upper one first. New pieces come in at the top of each column.</summary>
static class Board
{
    public const int Generator = 1;

    /// <param name="more">Further members of the board, as the game has them.</param>
    public static JsonObject Read(Node drawing, Legend legend, Node? more)
    {
        var rows = drawing.String().TrimEnd().Split('\n').Select(row => row.Replace(" ", "").TrimEnd('\r')).ToArray();
        var width = rows[0].Length;
        if (width == 0) throw drawing.Error("A board has rows of symbols, after 'board: |'.");

        // The game counts from the lower row.
        var cells = new JsonObject?[rows.Length * width];
        var open = Enumerable.Repeat(true, width).ToArray();
        for (var row = 0; row < rows.Length; row++)
        {
            var line = drawing.Line + 1 + row;
            if (rows[row].Length != width) throw new ContentException(drawing.File, line, $"This row has {rows[row].Length} cells, the first one {width}.");
            for (var column = 0; column < width; column++)
            {
                if (legend.NewCell(rows[row][column], message => new(drawing.File, line, message)) is not { } cell) continue;
                if (open[column] && !cell.ContainsKey("isShaft"))
                {
                    cell.TryAdd("generatorId", Generator);
                    open[column] = false;
                }
                cells[(rows.Length - 1 - row) * width + column] = cell;
            }
        }
        return Json.Merge(new()
        {
            ["id"] = 0, ["startRow"] = 0, ["startCol"] = 0, ["rowSpan"] = rows.Length, ["colSpan"] = width,
            ["cameraRowCount"] = rows.Length, ["cameraColCount"] = width, ["cells"] = new JsonArray(cells),
        }, more);
    }
}

using System.Text;
using System.Text.Json.Nodes;
using Brisklume;
using Packer;
using WqKit;

namespace BoardTests;

/// <summary>
/// A board in the symbols of content/levels, in which tests set it up and look at it. Besides, '_' is an empty cell; a large piece
/// stands at its lower left cell, among empty ones. What no symbol stands for, such as a piece that was hit, is shown as a number and
/// explained below.
/// </summary>
sealed class DrawnBoard
{
    const string Common = "rbgypnk._";

    readonly Dictionary<string, char> _symbols = [];

    public GridConfig Config { get; }
    public GridModel Grid { get; }

    /// <param name="legend">Further symbols: "x: { element: Jelly, obstacle: Pretzel }", several separated by commas.</param>
    /// <param name="grid">Further members of the board: "cameraRowCount: 9".</param>
    public DrawnBoard(string drawing, string legend = "", string grid = "")
    {
        var written = $"board: |\n  {drawing.ReplaceLineEndings("\n  ")}\nlegend: {{ _: {{}}, {legend.ReplaceLineEndings(" ")} }}\ngrid: {{ {grid} }}";
        var node = Node.Read("a drawn board", Encoding.UTF8.GetBytes(written));
        var known = new Legend(node["legend"]);
        Config = new(Read(Board.Read(node["board"]!, known, node["grid"])));
        Grid = GridModel.Create(Config);
        LearnSymbols(node["legend"], known);
    }

    /// <summary>Looks at a board that is there already.</summary>
    public DrawnBoard(GridModel grid, Node? legend = null)
    {
        (Config, Grid) = (grid.conf, grid);
        LearnSymbols(legend, new Legend(legend));
    }

    void LearnSymbols(Node? own, Legend known)
    {
        foreach (var symbol in Common.Concat(own?.Members.Select(m => m.Name[0]) ?? []))
            if (symbol != '_' || own?[$"{symbol}"] != null)
                _symbols.TryAdd(Describe(new(0, 0, new(Read(known.NewCell(symbol, message => new("", 0, message))!)))), symbol);
        _symbols.TryAdd("", '_');
    }

    static WqJSONObject Read(JsonNode json) => WqJSON.Deserialize(json.ToJsonString(), false)!;

    public CellModel this[int row, int col] => Grid.GetCellAt(row, col)!;

    /// <summary>Fails with both pictures when the board looks otherwise.</summary>
    public void ShouldBe(string expected)
    {
        var found = ToString();
        if (found != expected.ReplaceLineEndings("\n")) Assert.Fail($"The board should be\n{expected}\n\nbut it is\n{found}");
    }

    public override string ToString()
    {
        var numbers = new List<string>();
        var picture = Draw(cell =>
        {
            var content = cell == null ? null : Describe(cell);
            if (content == null) return $"{Legend.Hole}";
            if (_symbols.TryGetValue(content, out var symbol)) return $"{symbol}";
            if (!numbers.Contains(content)) numbers.Add(content);
            return $"{numbers.IndexOf(content) + 1}";
        });
        return picture + string.Concat(numbers.Select((content, i) => $"\n{i + 1} = {content}"));
    }

    /// <summary>
    /// Each cell's stream, from A on by where they begin, and its steps to the end: "A0" is where the left one ends. Shafts are '|'.
    /// </summary>
    public string Streams()
    {
        var names = new Dictionary<CellModel, string>();
        var letter = 'A';
        foreach (var head in Grid.heads.OrderBy(head => head.col).ThenByDescending(head => head.row))
        {
            for (var cell = head; cell != null; cell = cell.next) names.Add(cell, $"{letter}{cell.posWeight}");
            letter++;
        }
        return Draw(cell => cell == null ? "-" : names.GetValueOrDefault(cell, cell.isShaft ? "|" : "?"), width: 2);
    }

    string Draw(Func<CellModel?, string> symbol, int width = 1) =>
        string.Join("\n", Grid.cells.Reverse().Select(row => string.Join(" ", row.Select(cell => symbol(cell).PadRight(width))).TrimEnd()));

    /// <summary>All layers of a cell, the upper one first.</summary>
    static string Describe(CellModel cell)
    {
        var layers = new[]
        {
            cell.isCellInCurtainLeftCornor ? $"Curtain {(cell.curtain!.isOpen ? "open" : "closed")}" : null,
            Item(cell.obstacle), cell.HasBigElementCellAndNotAnchor ? null : Item(cell.element), Item(cell.addition),
            cell.hasJam ? "Jam" : null, cell.isShaft ? "Shaft" : null, cell.HasConveyor ? "Conveyor" : null,
            cell.dyeRug is { } rug ? $"Rug {rug.color}" : null, cell.isTeleporter ? $"Portal {cell.teleporterId}" : null, cell.isExit ? "Exit" : null,
        };
        return string.Join(" on ", layers.OfType<string>());

        static string? Item(ItemModel? item) => item switch
        {
            null => null,
            ElementModel { type: ElementType.Alternater or ElementType.Clock } counts => $"{item.name} {counts.subType}",
            { maxHp: > 1 } => $"{item.name} {item.hp}",
            _ => item.name,
        };
    }
}

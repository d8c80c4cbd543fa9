/*
 * Holds one level and all its boards as trees of WqJSONObject and gives them out in two forms:
 * ToPlay returns JSON with a single board, Write returns YAML text with all of them. The
 * constructor clones its input and strips the default generator marks from the inlets; ToPlay
 * works out the inlets anew and marks them on its own copy. Moves, Resize, SetTargets and the
 * indexer change the draft, whereas Paint only changes a cell that the caller holds and must put
 * back through the indexer. Names and numbers are matched through LayerNames, by Find on the way
 * in and by NameOf and Describe on the way out.
 */
using System.Globalization;
using System.Text;
using WqKit;

namespace Brisklume;

/// <summary>A level that a maker changes: its members and all of its boards as the game reads them, and the way back to what people write.</summary>
public sealed class LevelDraft
{
    /// <summary>
    /// Bounds rows and columns separately, so a board has at most 1600 cells. Resize relies on its
    /// caller to keep to it.
    /// </summary>
    public const int MostCells = 40;

    /// <summary>Where new pieces come in at the top of each column. Nobody writes that.</summary>
    const int Generator = 1;

    /// <summary>What follows from the other things that are written.</summary>
    static readonly string[] MadeOfLevel = ["id", "moves", "targets"], MadeOfSeed = ["id", "initUnmatch", "itemGeneratorManager", "grids"],
        MadeOfGrid = ["id", "startRow", "startCol", "rowSpan", "colSpan", "cells"];

    /// <summary>Known without a legend.</summary>
    static readonly (string Cell, char Symbol)[] Usual =
    [
        ("{ element: Jelly }", '.'), ("{ element: Jelly Red }", 'r'), ("{ element: Jelly Blue }", 'b'), ("{ element: Jelly Green }", 'g'),
        ("{ element: Jelly Yellow }", 'y'), ("{ element: Jelly Purple }", 'p'), ("{ element: Jelly Brown }", 'n'), ("{ element: Jelly Pink }", 'k'),
    ];

    /// <summary>For cells whose own letters are taken; no alphabet is too short for a large board.</summary>
    static readonly char[] Symbols = [.. "ABCDEFGHIJKLMNOPQRSTUVWXYZacdefhijlmoqstuvwxz23456789", .. Enumerable.Range('Α', 17).Concat(Enumerable.Range('α', 25)).Concat(Enumerable.Range('А', 64)).Select(static c => (char)c)];

    readonly WqJSONObject _level;
    /// <summary>
    /// One seed per board, in the table's order; board numbers are indices into this list. Write
    /// takes drops, colours and seed settings from the first one.
    /// </summary>
    readonly List<WqJSONObject> _seeds;

    /// <param name="level">As in the table "levels".</param>
    /// <param name="seeds">The level's table of boards.</param>
    public LevelDraft(WqJSONObject level, WqJSONObject seeds)
    {
        // Cloned, because the setters and the indexer write straight into these trees, and the
        // caller's tables must stay as they were loaded.
        _level = level.Clone();
        _seeds = [.. seeds.Clone().Get("seeds")!.list!.Select(static seed => seed!)];
        // Only the default number at an inlet is dropped, since ToPlay can work that out again.
        // Another generatorId, or a mark lower in the column, can't be derived, so it stays and
        // shows up in the written text.
        foreach (var cell in _seeds.SelectMany(static seed => Inlets(Grid(seed))))
            if (cell.GetInt("generatorId", 0) == Generator) cell.Remove("generatorId");
    }

    public int Id => _level.GetInt("id", 0);
    public int Boards => _seeds.Count;

    public int Moves
    {
        get => _level.GetInt("moves", 0);
        set => _level.Set("moves", value);
    }

    // ---- cells

    public int Rows(int board) => Grid(_seeds[board]).GetInt("rowSpan", 0);
    /// <summary>
    /// Also the stride of the cell list, which runs row by row from the bottom: with 9 columns, row
    /// 2 and column 3 give index 21.
    /// </summary>
    public int Columns(int board) => Grid(_seeds[board]).GetInt("colSpan", 0);

    /// <summary>Counted from the lower left one; none for a hole.</summary>
    public WqJSONObject? this[int board, int row, int column]
    {
        // A missing entry and a JSON null both come out as null, so callers have one test for a
        // hole. The column isn't compared with the width; one that is too large reaches into the
        // next row.
        get => Cells(Grid(_seeds[board]))[row * Columns(board) + column] is { isNull: false } cell ? cell : null;
        set => Cells(Grid(_seeds[board]))[row * Columns(board) + column] = value;
    }

    /// <summary>Cuts off or adds rows above and columns to the right; what is new is bare.</summary>
    public void Resize(int board, int rows, int columns)
    {
        // The old spans must stay in the grid until all cells are copied, because Rows, Columns
        // and the indexer find the old cells by them. As row 0 is the lowest, a remaining cell
        // keeps its row and column although its index in the list may change.
        var grid = Grid(_seeds[board]);
        var cells = WqJSONObject.CreateList();
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
                cells.Add(row < Rows(board) && column < Columns(board) ? this[board, row, column] : WqJSONObject.CreateDict());
        foreach (var (span, seen, size) in new[] { ("rowSpan", "cameraRowCount", rows), ("colSpan", "cameraColCount", columns) })
        {
            // A camera that saw the full span goes on seeing it, a smaller one stays: when 9 rows
            // become 12, a cameraRowCount of 9 becomes 12, but 7 stays 7. This compares with the
            // old span and so has to come before the span is set.
            if (grid.GetInt(seen, 0) == grid.GetInt(span, 0)) grid.Set(seen, size);
            grid.Set(span, size);
        }
        grid.Set("cells", cells);
    }

    /// <summary>Changes a cell by "Jelly Red", "Waffle, hp: 2", "no obstacle", "bare" or "hole". What is wrong with these words, or nothing.</summary>
    public static string? Paint(ref WqJSONObject? cell, string brush)
    {
        // The cell is touched only once all parts are understood, so a brush with a mistake leaves
        // it as it was. "Waffle, hp: 2" is split into the thing "Waffle" and the member "hp: 2".
        var parts = brush.Split(',', StringSplitOptions.TrimEntries);
        switch (parts[0].Split(' '))
        {
            case ["hole"]: cell = null; return null;
            case ["bare"]: cell = WqJSONObject.CreateDict(); return null;
            // A hole stays a hole here. A layer that LayerNames doesn't know fails the condition
            // and goes on to the lookup below.
            case ["no", var layer] when LayerNames.Layers.ContainsKey(layer): cell?.Remove(layer); return null;
        }
        // Jam is found with an empty layer: it can be a target but has no place in a cell, so it
        // gets the same answer as an unknown name.
        if (Find(parts[0]) is not { Layer: not "" } thing) return $"nothing on a board is called '{parts[0]}'";
        var made = WqJSONObject.CreateDict();
        made.Add("type", thing.Type);
        // Colour 0 is left out because a missing colour is read as 0, and Describe has its short
        // form for a colourless thing only when type is the sole member.
        if (thing.Color != 0) made.Add("color", thing.Color);
        foreach (var part in parts.Skip(1))
        {
            if (part.Split(':', StringSplitOptions.TrimEntries) is not [{ Length: > 0 } name, var word] || NumberOf(name, word) is not { } number) return $"'{part}' should be like 'hp: 2'";
            made.Set(name, number);
        }
        // Painting on a hole makes a cell of it. The layer's old thing is replaced as a whole, so
        // "Waffle" over a waffle with hp 2 leaves no hp; the other layers stay.
        cell ??= WqJSONObject.CreateDict();
        cell.Set(thing.Layer, made);
        return null;
    }

    /// <summary>
    /// Only plain digits count as a number, so "-1" gives null. Words are understood for subType,
    /// as a kind of bomb, and for the two colour members: "subType: Cross" works, "hp: Red"
    /// doesn't.
    /// </summary>
    static int? NumberOf(string member, string word) => int.TryParse(word, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number
        : member == "subType" ? LayerNames.Number(typeof(BombType), word)
        : member is "color" or "targetColor" ? LayerNames.Number(typeof(ElementColor), word) : null;

    /// <summary>A thing by the name that people give it. Jam lies in no layer.</summary>
    static (string Layer, ItemType Kind, int Type, int Color)? Find(string text)
    {
        if (text == nameof(ItemType.Jam)) return ("", ItemType.Jam, 0, 0);
        var words = text.Split(' ');
        // Without a second word the colour is 0; null means that the word is no colour, which
        // makes the whole name unknown.
        var color = words.Length > 1 ? LayerNames.Number(typeof(ElementColor), words[1]) : 0;
        if (words.Length > 2 || color == null) return null;
        // The first layer whose names contain the word wins, and it also settles the kind.
        foreach (var (layer, (kind, names)) in LayerNames.Layers)
            if (LayerNames.Number(names, words[0]) is { } type) return (layer, kind, type, color.Value);
        return null;
    }

    static WqJSONObject Grid(WqJSONObject seed) => seed.Get("grids")!.list![0]!;
    static List<WqJSONObject?> Cells(WqJSONObject grid) => grid.Get("cells")!.list!;

    /// <summary>The first cell of each column in which a piece can stop.</summary>
    static IEnumerable<WqJSONObject> Inlets(WqJSONObject grid)
    {
        // Walks each column from the top down: in a board of 3 by 3, column 0 tries the indices 6,
        // 3 and 0. Holes and shaft cells are passed over, and a column with nothing else yields no
        // inlet. With no columns the division isn't reached.
        var (cells, columns) = (Cells(grid), grid.GetInt("colSpan", 0));
        return Enumerable.Range(0, columns)
            .Select(column => Enumerable.Range(1, cells.Count / columns).Select(row => cells[cells.Count - row * columns + column]).FirstOrDefault(static cell => cell is { isNull: false } && cell.Get("isShaft") is null))
            .OfType<WqJSONObject>();
    }

    // ---- targets

    /// <summary>As people write them: "Jelly Red: 20, Pretzel: 8".</summary>
    public string Targets => string.Join(", ", _level.Get("targets")!.list!.Select(static target =>
        $"{NameOf((ItemType)target!.GetInt("type", 0), target.GetInt("subType", 0), target.GetInt("color", 0))}: {target.GetInt("num", 0)}"));

    /// <summary>What is wrong with a text, or nothing.</summary>
    public string? SetTargets(string text)
    {
        // Collected in a new list that replaces the old one only at the end, so one bad part
        // leaves all targets as they were. An empty text or a trailing comma gives an empty part,
        // which is refused too.
        var targets = WqJSONObject.CreateList();
        foreach (var part in text.Split(',', StringSplitOptions.TrimEntries))
        {
            if (part.Split(':', StringSplitOptions.TrimEntries) is not [var name, var count] || !int.TryParse(count, NumberStyles.None, CultureInfo.InvariantCulture, out var number)) return $"'{part}' should be like 'Jelly Red: 20'";
            if (Find(name) is not { } thing) return $"nothing on a board is called '{name}'";
            targets.Add(new TargetConfig(thing.Kind, thing.Type, number, (ElementColor)thing.Color).GetJsonData());
        }
        _level.Set("targets", targets);
        return null;
    }

    /// <summary>
    /// Jam has to be handled first, since it belongs to no layer and the search by kind would find
    /// nothing.
    /// </summary>
    static string NameOf(ItemType kind, int type, int color) =>
        kind == ItemType.Jam ? nameof(ItemType.Jam) : Colored(Enum.GetName(LayerNames.Layers.Values.First(layer => layer.Kind == kind).Names, type)!, color);

    static string Colored(string name, int color) => color == 0 ? name : $"{name} {(ElementColor)color}";

    // ---- what the game plays

    /// <summary>The level with one of its boards.</summary>
    public WqJSONObject ToPlay(int board)
    {
        // Works on clones, so the generator marks never get into the draft. Inlets are sought
        // afresh because painting and resizing may have moved them; a cell with a generatorId of
        // its own keeps it.
        var (level, seeds, seed) = (_level.Clone(), WqJSONObject.CreateList(), _seeds[board].Clone());
        foreach (var cell in Inlets(Grid(seed)))
            if (cell.Get("generatorId") is null) cell.Add("generatorId", Generator);
        seeds.Add(seed);
        level.Remove("diff");
        level.Add("seeds", seeds);
        return level;
    }

    // ---- what people write

    /// <summary>The level as it stands in a file of content/levels.</summary>
    public string Write()
    {
        // Maps the description of a cell to its symbol. The keys of Usual must therefore read
        // exactly as Describe writes them, or a common cell would land in the legend.
        var (text, known, own) = (new StringBuilder(), Usual.ToDictionary(static usual => usual.Cell, static usual => usual.Symbol), new List<string>());
        var boards = _seeds.ConvertAll(seed => Draw(Grid(seed), cell =>
        {
            // A new cell tries the capitals of its description from the last to the first, each
            // also as a small letter, then Symbols. If nothing else is taken, three different
            // cells whose only capital is W get W, w and A. The list of own cells keeps the order
            // of first use for the legend; ConvertAll draws all boards at once, so it is complete
            // before the legend is written.
            if (known.TryGetValue(cell, out var symbol)) return symbol;
            own.Add(cell);
            return known[cell] = cell.Reverse().Where(char.IsAsciiLetterUpper).SelectMany(static c => new[] { c, char.ToLowerInvariant(c) }).Concat(Symbols).First(c => !known.ContainsValue(c));
        }));
        // The colours decide how Drops reads the weights: their count tells how many leading
        // entries belong to the jellies.
        var colors = _seeds[0].Get("initUnmatch")!.list!.ConvertAll(static color => color!.GetInt("color", 0));
        text.Append(CultureInfo.InvariantCulture, $"{Id}:\n  moves: {Moves}\n  targets: {{ {Targets} }}\n  colors: [{string.Join(", ", colors.Select(static color => (ElementColor)color))}]\n");
        Add("drops", Drops(_seeds[0].Get("itemGeneratorManager")!, colors));
        foreach (var (name, value) in _level.dict!)
            if (!MadeOfLevel.Contains(name)) text.Append($"  {name}: {Flow(value)}\n");
        // One grid section serves all boards: of members with the same name, the first board that
        // has one to write provides the value.
        Add("grid", _seeds.Select(Grid).SelectMany(static grid => grid.dict!.Where(member => !MadeOfGrid.Contains(member.Key) && !IsWhole(grid, member.Key))).DistinctBy(static member => member.Key).Select(Member));
        Add("seed", _seeds[0].dict!.Where(static member => !MadeOfSeed.Contains(member.Key)).Select(Member));
        if (own.Count > 0) text.Append("  legend:\n");
        foreach (var cell in own) text.Append($"    {known[cell]}: {cell}\n");
        if (boards.Count == 1) text.Append("  board: |\n").AppendJoin("", boards[0].Select(static row => $"    {row}\n"));
        else text.Append("  boards:\n").AppendJoin("", boards.Select(static rows => "    - |\n" + string.Concat(rows.Select(static row => $"      {row}\n"))));
        return text.ToString();

        void Add(string name, IEnumerable<string> members)
        {
            // A section without members is left out altogether.
            if (string.Join(", ", members) is { Length: > 0 } all) text.Append($"  {name}: {{ {all} }}\n");
        }
    }

    /// <summary>The camera sees all, which needs no word.</summary>
    static bool IsWhole(WqJSONObject grid, string member) =>
        member == "cameraRowCount" && grid.GetInt(member, 0) == grid.GetInt("rowSpan", 0) || member == "cameraColCount" && grid.GetInt(member, 0) == grid.GetInt("colSpan", 0);

    /// <summary>Rows of symbols, the upper one first.</summary>
    static string[] Draw(WqJSONObject grid, Func<string, char> symbol) =>
        [.. Cells(grid).Chunk(grid.GetInt("colSpan", 0)).Reverse().Select(row => string.Join(' ', row.Select(cell => cell is { isNull: false } ? symbol(Describe(cell)) : '-')))];

    /// <summary>What falls in beside the jellies, and by which rules.</summary>
    static IEnumerable<string> Drops(WqJSONObject manager, List<int> colors)
    {
        var generator = manager.Get("itemGenerators")!.list![0]!;
        var drops = new OrderedDictionary<(int Type, int Color), OrderedDictionary<string, int>>();
        var weights = manager.Get("weightedItems")!.list!.Skip(colors.Count).Select(static item => (Thing: Thing(item!), Weight: item!.GetInt("weight", 0))).ToList();
        for (var i = 0; i < weights.Count; i++)
        {
            // What comes in the colours of the jellies has been shared among them.
            var (thing, weight) = weights[i];
            // One entry of the same type for each colour, in the order of the colours, is written
            // as a single colourless thing with the summed weight. With four colours and a weight
            // of 5 each, that is one line with weight 20. Any other order or a missing colour
            // keeps the entries apart.
            var shared = weights.Skip(i).Take(colors.Count).ToList();
            if (shared.Select(static item => item.Thing).SequenceEqual(colors.Select(color => (thing.Type, color))))
            {
                (thing, weight) = ((thing.Type, 0), shared.Sum(static item => item.Weight));
                // Skips the merged entries; the loop's own step adds the last one.
                i += colors.Count - 1;
            }
            Words(thing)["weight"] = weight;
        }
        // Each pair gives the written word and the member it comes from. All rules about one thing
        // are gathered in one entry, so it gets a single line whatever rule mentions it.
        Add("geneConditionDefault", ("onBoard", "maxLimit"), ("total", "maxSpawnTotal"), ("whenDone", "reductionRate"));
        Add("geneConditionRound", ("every", "minInterval"), ("atOnce", "maxSpawnPerRound"), ("total", "maxSpawnTotal"));
        Add("geneConditionKeep", ("keep", "minOnBoard"), ("onBoard", "maxOnBoard"));
        if (manager.Get("minRedCarpetOnBoard") is { } carpet) Words(((int)ElementType.RedCarpetRolls, 0))["keep"] = carpet.i / GenerateConditionRedCarpetRolls.RED_CARPET_COUNT_OF_ROLL;

        foreach (var (thing, words) in drops) yield return $"{NameOf(ItemType.Element, thing.Type, thing.Color)}: {Braces(words.Select(static word => $"{word.Key}: {word.Value}"))}";
        if (generator.Get("geneConditionPresetQueue") is { } queue) yield return $"queue: [{string.Join(", ", Runs(queue.Get("presetQueue")!.list!.ConvertAll(static piece => ThingOf(piece!))))}]";
        if (manager.Get("multiDrop") is { } pairs) yield return $"pairs: {pairs.GetInt("minInterval", 0)}";

        OrderedDictionary<string, int> Words((int, int) thing) => drops.TryGetValue(thing, out var words) ? words : drops[thing] = [];

        void Add(string rule, params (string Word, string Member)[] all)
        {
            // A rule that the generator lacks adds nothing, and a member that an item lacks gets
            // no word.
            foreach (var item in generator.Get(rule)?.list ?? [])
                foreach (var (word, member) in all)
                    if (item!.Get(member) is { } number) Words(Thing(item))[word] = number.i;
        }

        static (int Type, int Color) Thing(WqJSONObject item) => ThingOf(item.Get("element")!);
        static (int Type, int Color) ThingOf(WqJSONObject element) => (element.GetInt("type", 0), element.GetInt("color", 0));
    }

    /// <summary>"Key, 7 Jelly" for a key and then seven jellies.</summary>
    static IEnumerable<string> Runs(List<(int Type, int Color)> pieces)
    {
        for (int i = 0, next; i < pieces.Count; i = next)
        {
            // Moves next to the first piece that differs in type or colour, where the outer loop
            // then goes on.
            for (next = i + 1; next < pieces.Count && pieces[next] == pieces[i];) next++;
            var name = NameOf(ItemType.Element, pieces[i].Type, pieces[i].Color);
            yield return next - i == 1 ? name : $"{next - i} {name}";
        }
    }

    /// <summary>A cell as it stands in a legend. The same things always have the same words.</summary>
    public static string Describe(WqJSONObject cell)
    {
        // Layers come in the order of LayerNames and the rest sorted by name, so the order in
        // which a cell got its members doesn't matter and equal cells share one symbol.
        var layers = LayerNames.Layers.Where(layer => cell.Get(layer.Key) is not null).Select(layer => $"{layer.Key}: {Describe(cell.Get(layer.Key)!, layer.Value.Names)}");
        var others = cell.dict!.Where(static member => !LayerNames.Layers.ContainsKey(member.Key)).OrderBy(static member => member.Key, StringComparer.Ordinal).Select(Member);
        return Braces(layers.Concat(others));
    }

    static string Describe(WqJSONObject thing, Type names)
    {
        var (name, color) = (Enum.GetName(names, thing.GetInt("type", 0))!, thing.GetInt("color", 0));
        // The short form is only for a thing that has nothing beside its type and, if not 0, its
        // colour: "Jelly Red", but "{ type: Waffle, hp: 2 }". Otherwise a member would be lost in
        // the text.
        if (thing.count == (color == 0 ? 1 : 2)) return Colored(name, color);
        return Braces(thing.dict!.Select(member => member.Key switch
        {
            "type" => $"type: {name}",
            "subType" when name == nameof(ElementType.Bomb) => $"subType: {(BombType)member.Value!.i}",
            "color" or "targetColor" when member.Value!.i != 0 => $"{member.Key}: {(ElementColor)member.Value.i}",
            _ => Member(member),
        }));
    }

    static string Member(KeyValuePair<string, WqJSONObject?> member) => $"{member.Key}: {Flow(member.Value)}";
    /// <summary>
    /// An empty cell becomes "{}", which is how a bare one reads in the legend.
    /// </summary>
    static string Braces(IEnumerable<string> members) => string.Join(", ", members) is { Length: > 0 } all ? $"{{ {all} }}" : "{}";

    /// <summary>
    /// Follows nested dictionaries and lists down to single values and puts all on one line; null
    /// is written as "~", YAML's sign for it.
    /// </summary>
    static string Flow(WqJSONObject? value) => value switch
    {
        null or { isNull: true } => "~",
        { dict: { } members } => Braces(members.Select(Member)),
        { list: { } items } => $"[{string.Join(", ", items.Select(Flow))}]",
        _ => WqJSON.Serialize(value, false),
    };
}

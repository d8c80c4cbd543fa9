using System.Text.RegularExpressions;
using Brisklume;

namespace BoardTests;

/// <summary>A board on which a few kinds of all that levels can hold lie mixed at random. A new kind is a row of the table.</summary>
sealed partial class MixedBoard
{
    delegate void Strew(MixedBoard board);

    /// <summary>"1-3" is any number of these, and "?" any colour.</summary>
    static readonly (string Name, Strew Strew)[] Kinds =
    [
        // pieces
        ("bombs", static b => b.Pieces("type: Bomb, subType: 1-4")),
        ("cross bombs", static b => b.Pieces("type: Bomb, subType: Cross")),
        ("big bombs", static b => b.Large(2, "type: Bomb, subType: BigBomb2x2, hp: 1-8")),
        ("firework pillows", static b => b.Pieces("type: Jelly, color: MagicMirror").Drops("Jelly MagicMirror: { weight: 2000 }")),
        ("fish", static b => b.Pieces("type: Fish, color: ?, subType: 0-3")),
        ("gifts", static b => b.Pieces("type: Gift, color: ?, subType: 1-3")),
        ("marked jellies", static b => b.Pieces("type: MarkedJelly, color: ?")),
        ("balloons", static b => b.Pieces("type: Climber, color: ?").Target("Climber: 99")),
        ("water pots", static b => b.Pieces("type: WaterPot, color: ?")),
        ("alarm clocks", static b => b.Pieces("type: Clock, color: ?, subType: 2-15")),
        ("mushrooms", static b => b.Pieces("type: Mushroom, subType: 0-2")),
        ("cupcakes", static b => b.Pieces("type: CupCake")),
        ("honey jars", static b => b.Pieces("type: HoneyJar").Target("Honey: 0")),
        ("moves to win", static b => b.Pieces("type: AddStep, subType: 5")),
        ("colour copiers", static b => b.Pieces("type: ColorCopier")),
        ("safes", static b => b.Pieces("type: Alternater, subType: 0-1")),
        ("fireworks", static b => b.Pieces("type: FireWork, hp: 1-3")),
        ("fly mobs", static b => b.Pieces("type: FlyMob, color: ?")),
        ("music notes", static b => b.Exits().Pieces("type: MusicNote, subType: 1-3")),

        // blockers
        ("waffles", static b => b.Pieces("type: Waffle, hp: 1-6")),
        ("cotton candy", static b => b.Pieces("type: CottonCandy")),
        ("makers of cotton candy", static b => b.Pieces("type: CottonCandyCreator", most: 2)),
        ("buttons", static b => b.Row("element: { type: Button, hp: 1-4, subType: 1 }", "element: { type: Button, hp: 1-4, subType: 1 }")),
        ("locks and chains", static b => b.Chains()),
        ("antiques", static b => b.Hide(CollectionType.Antique, "type: AntiqueBox, hp: 1-5")),
        ("mice", static b => b.Hide(CollectionType.Mice, "type: MiceBox, hp: 1-4").Pieces("type: MiceBox, hp: 1-4")),
        ("lamps", static b => b.Pieces("type: Lamp, hp: 1-2")),
        ("cuckoo clocks", static b => b.Pieces("type: CuckooClock, hp: 1-2")),
        ("telephones", static b => b.Pieces("type: Telephone, subType: 1-3")),
        ("stones", static b => b.Pieces("type: Stone, hp: 1-2")),
        ("statues", static b => b.Pieces("type: Statue, hp: 1-3")),
        ("chests", static b => b.Large(3, "type: Treasure, hp: 1-5")),
        ("tables", static b => b.Large(2, "type: Table, hp: 1-8")),
        ("umbrellas", static b => b.Large(2, "type: Umbrella, subType: 0-4")),
        ("doors and keys", static b => b.Large(2, "type: Door, hp: 1-5").Pieces("type: Key, color: ?").Drops("Key: { weight: 300 }")),
        ("lawnmowers", static b => b.Pieces("type: Lawnmower, color: ?, hp: 2-5, direction: 1-4", most: 2)),
        ("jam jars", static b => b.Pieces("type: JamJar", most: 2)),
        ("bubble nozzles", static b => b.Pieces("type: BubbleNozzle", most: 2)),
        ("popcorn buckets", static b => b.Pieces("type: PopcornBucket", most: 2)),
        ("endless wells", static b => b.Pieces("type: EndlessWell", most: 2)),
        ("power supplies", static b => b.Pieces("type: Lampe", most: 3).Pieces("type: PowerSupply", most: 2)),
        ("toy train", static b => b.Rails().Pieces("type: TrainTicket")),
        ("rolls of carpet", static b => b.Pieces("type: RedCarpetRolls").Target("RedCarpet: 1")),

        // what lies over and under pieces
        ("pretzels", static b => b.Over("type: Pretzel, hp: 1-2")),
        ("pretzels over nothing", static b => b.Ground("obstacle: { type: Pretzel, hp: 1-2 }")),
        ("bubbles", static b => b.Over("type: Bubble")),
        ("containers", static b => b.Over("type: Container, hp: 1-3")),
        ("ice blocks", static b => b.Over("type: IceBlock, hp: 1-2")),
        ("ice", static b => b.Under("addition: { type: IceLayer, hp: 1-2 }")),
        ("honey", static b => b.Under("addition: Honey")),
        ("dust", static b => b.Under("addition: { type: Cloud, hp: 1-3 }")),
        ("tiles", static b => b.Under("addition: { type: Tiles, hp: 1-3 }")),
        ("carpet", static b => b.Under("addition: RedCarpet")),
        ("jam", static b => b.Under("Jam: true")),
        ("rugs", static b => b.Under("dyeRug: ?")),
        ("ducks", static b => b.Hide(CollectionType.ToyDuck, null)),
        ("unicorns", static b => b.Hide(CollectionType.ToyUnicorn, null)),

        // ways
        ("curtains", static b => b.Curtain()),
        ("belts", static b => b.Belt()),
        ("belts with portals", static b => b.PortalBelt()),
        ("walls", static b => b.Walls("isSteady: true")),
        ("walls that break", static b => b.Walls("isSteady: false, hp: 1-3")),
        ("portals", static b => b.Portal()),
        ("shafts", static b => b.Ground("isShaft: true")),
        ("holes", static b => b.Holes()),
        ("nozzles beside the board", static b => b.Under("nozzle: { position: 1-4 }")),
        ("books", static b => b.Large(3, "type: Book, rowSpan: 3, colSpan: 3, targetColor: ?, targetNum: 3-9")),
        ("a fairy", static b => b.Pieces("type: Fairy", most: 1).Pieces("type: Lollipop", most: 2).Pieces("type: FairyDestination", most: 1)),
        ("water", static b => b._water = Rng.Range(1, b._rows)),
        ("a part of the board after the other", static b => b.Parts().Belt()),
        ("things that fall in", static b => b.Drops("Fish: { weight: 60 }, CupCake: { weight: 100 }, Gift: { weight: 30 }, HoneyJar: { weight: 30 }")),
    ];

    public static int Count => Kinds.Length;

    const int Mixed = 3, Tries = 20;
    static readonly string[] Colors = ["Red", "Blue", "Green", "Yellow", "Brown"];

    /// <summary>The members of each cell, the lowest row first; none for a hole.</summary>
    readonly SortedDictionary<string, string>?[,] _cells;
    readonly int _rows = Rng.Range(6, 10), _cols = Rng.Range(6, 10), _colors = Rng.Range(4, 6);
    readonly List<string> _targets = ["Jelly Pink: 9999"], _drops = [], _hidden = [];
    readonly Dictionary<(int, int), string> _walls = [];

    int _water, _seenRows;

    /// <summary>What is mixed here.</summary>
    public string Name { get; }

    /// <summary>Each number gives another board. The first of its kinds is the next one of the table.</summary>
    public MixedBoard(int number)
    {
        var kinds = Enumerable.Range(0, Kinds.Length).ToList();
        (kinds[0], kinds[number % kinds.Count]) = (kinds[number % kinds.Count], kinds[0]);
        for (var i = 1; i < Mixed; i++)
        {
            var other = Rng.Range(i, kinds.Count);
            (kinds[i], kinds[other]) = (kinds[other], kinds[i]);
        }
        kinds.RemoveRange(Mixed, kinds.Count - Mixed);

        _cells = new SortedDictionary<string, string>?[_rows, _cols];
        for (var i = 0; i < _cells.Length; i++) _cells[i / _cols, i % _cols] = new() { ["element"] = "Jelly" };
        Name = string.Join(", ", kinds.Select(kind => Kinds[kind].Name));
        foreach (var kind in kinds) Kinds[kind].Strew(this);
    }

    public PlayedBoard Play()
    {
        var symbols = new Dictionary<string, char>();
        var drawing = string.Join('\n', Enumerable.Range(0, _rows).Reverse().Select(row => string.Join(' ', Enumerable.Range(0, _cols).Select(col => Symbol(_cells[row, col])))));
        var walls = _walls.GroupBy(wall => wall.Key.Item1).Select(row => $"\"{row.Key}\": {{ {string.Join(", ", row.Select(wall => $"\"{wall.Key.Item2}\": {{ {wall.Value} }}"))} }}");
        var board = new PlayedBoard(drawing, string.Join(", ", symbols.Select(s => $"{s.Value}: {{ {s.Key} }}")), string.Join(", ", _targets), string.Join(", ", Colors.Take(_colors)), $"""
            keepBombsToNextBoard: true
            gifts: [Horizontal, Vertical, Square, Cross, Color]
            drops: {"{"} {string.Join(", ", _drops)} {"}"}
            grid: {"{"} cameraRowCount: {(_seenRows > 0 ? _seenRows : _rows)}, borders: {"{"} {string.Join(", ", walls)} {"}"}, collections: [{string.Join(", ", _hidden)}] {"}"}
            """);
        if (_water > 0 && _seenRows == 0)
        {
            board.Grid.water.SetWaterLevel(_water);
            board.Grid.UpdateWaterLevel();
        }
        return board;

        char Symbol(SortedDictionary<string, string>? cell)
        {
            if (cell == null) return '-';
            var members = string.Join(", ", cell.Select(m => $"{m.Key}: {m.Value}"));
            if (!symbols.TryGetValue(members, out var symbol)) symbols[members] = symbol = (char)('\u0100' + symbols.Count);
            return symbol;
        }
    }

    // ---- how things are strewn

    string Any(string text) => AnyNumber().Replace(text, static m => $"{Rng.Range(int.Parse(m.Groups[1].Value), int.Parse(m.Groups[2].Value) + 1)}")
        .Replace("?", Colors[Rng.Range(0, _colors)]);

    [GeneratedRegex(@"(\d+)-(\d+)")] private static partial Regex AnyNumber();

    /// <summary>Nothing but a jelly, and any ground below it.</summary>
    static bool IsPlain(SortedDictionary<string, string> cell) =>
        cell.GetValueOrDefault("element") == "Jelly" && !cell.ContainsKey("obstacle") && !cell.ContainsKey("roadNode") && !cell.ContainsKey("teleId");

    static bool IsBare(SortedDictionary<string, string> cell) => cell.Count == 1 && IsPlain(cell);

    /// <summary>Somewhere on the board a rectangle of cells that all are as wanted: its lowest row and first column.</summary>
    (int Row, int Col)? Find(int height, int width, Func<SortedDictionary<string, string>, bool> fits)
    {
        for (var tries = 0; tries < Tries; tries++)
        {
            var (row, col) = (Rng.Range(0, _rows - height + 1), Rng.Range(0, _cols - width + 1));
            if (Enumerable.Range(0, height * width).All(i => _cells[row + i / width, col + i % width] is { } cell && fits(cell))) return (row, col);
        }
        return null;
    }

    MixedBoard Times(int most, Action strew)
    {
        for (var left = Rng.Range(1, most + 1); left > 0; left--) strew();
        return this;
    }

    void Set(int row, int col, string members)
    {
        var at = members.IndexOf(':');
        _cells[row, col]![members[..at]] = Any(members[(at + 1)..].Trim());
    }

    MixedBoard Pieces(string element, int most = 6) => Times(most, () =>
    {
        if (Find(1, 1, IsPlain) is var (row, col)) Set(row, col, $"element: {{ {element} }}");
    });

    MixedBoard Large(int size, string element) => Times(2, () =>
    {
        if (Find(size, size, IsPlain) is not var (row, col)) return;
        for (var i = 0; i < size * size; i++) _cells[row + i / size, col + i % size]!.Remove("element");
        Set(row, col, $"element: {{ {element} }}");
    });

    /// <summary>Side by side.</summary>
    MixedBoard Row(params string[] cells)
    {
        if (Find(1, cells.Length, IsPlain) is var (row, col))
            for (var i = 0; i < cells.Length; i++) Set(row, col + i, cells[i]);
        return this;
    }

    MixedBoard Over(string obstacle) => Times(6, () =>
    {
        if (Find(1, 1, static cell => cell.ContainsKey("element") && !cell.ContainsKey("obstacle") && !cell.ContainsKey("roadNode")) is var (row, col))
            Set(row, col, $"obstacle: {{ {obstacle} }}");
    });

    MixedBoard Under(string layer) => Times(10, () =>
    {
        if (Find(1, 1, cell => !cell.ContainsKey("isShaft") && !cell.ContainsKey(layer[..layer.IndexOf(':')])) is var (row, col)) Set(row, col, layer);
    });

    MixedBoard Ground(string member) => Times(4, () =>
    {
        if (Find(1, 1, IsBare) is not var (row, col)) return;
        _cells[row, col]!.Clear();
        Set(row, col, member);
    });

    MixedBoard Holes() => Times(5, () =>
    {
        if (Find(1, 1, IsBare) is var (row, col)) _cells[row, col] = null;
    });

    MixedBoard Target(string wanted)
    {
        _targets.Add(wanted);
        return this;
    }

    MixedBoard Drops(string pieces)
    {
        _drops.Add(pieces);
        return this;
    }

    MixedBoard Exits()
    {
        for (var col = 0; col < _cols; col++)
            if (_cells[0, col] is { } cell && !cell.ContainsKey("isShaft")) cell["isExit"] = "true";
        return this;
    }

    MixedBoard Chains() => Times(2, () =>
    {
        var color = Any("?");
        Row([$"element: {{ type: Lock, color: {color} }}", .. Enumerable.Repeat($"obstacle: {{ type: Chain, color: {color} }}", Rng.Range(1, 4))]);
    });

    /// <param name="box">What holds it; toys lie under ice or tiles.</param>
    MixedBoard Hide(CollectionType type, string? box) => Times(3, () =>
    {
        var height = box == null ? Rng.Range(1, 3) : 1;
        if (Find(height, 1, IsBare) is not var (row, col)) return;
        for (var i = 0; i < height; i++) Set(row + i, col, box == null ? "addition: { type: IceLayer, hp: 1-2 }" : $"element: {{ {box} }}");
        _hidden.Add($"{{ type: {(int)type}, direction: 1, row: {row}, col: {col}, rowSpan: {height}, colSpan: 1, occurrence: 1 }}");
    });

    MixedBoard Curtain()
    {
        if (Find(3, 3, static cell => !cell.ContainsKey("curtain")) is var (row, col)) Set(row, col, $"curtain: {{ isOpen: {(Rng.Value < 0.5f ? "true" : "false")} }}");
        return this;
    }

    static bool IsFreeWay(SortedDictionary<string, string> cell) => !cell.ContainsKey("conveyor") && !cell.ContainsKey("isShaft") && !cell.ContainsKey("roadNode");

    /// <summary>Round a rectangle.</summary>
    MixedBoard Belt() => Times(2, () =>
    {
        var (height, width) = (Rng.Range(2, 5), Rng.Range(2, 5));
        if (Find(height, width, IsFreeWay) is not var (row, col)) return;
        var (up, down, left, right) = (1, 2, 3, 4);
        for (var i = 0; i < width; i++)
        {
            Lay(row, col + i, i == 0 ? up : left, left);
            Lay(row + height - 1, col + i, i == width - 1 ? down : right, right);
        }
        for (var i = 1; i < height - 1; i++)
        {
            Lay(row + i, col, up, up);
            Lay(row + i, col + width - 1, down, down);
        }
        // The corners where it comes in from the side of the rectangle.
        Lay(row, col + width - 1, left, down);
        Lay(row + height - 1, col, right, up);
    });

    void Lay(int row, int col, int outDirection, int inDirection, string more = "") =>
        Set(row, col, $"conveyor: {{ outDirection: {outDirection}, inDirection: {inDirection}{more} }}");

    int _beltPortals;

    MixedBoard PortalBelt()
    {
        const int right = 4;
        var length = Rng.Range(2, 6);
        if (Find(1, length, IsFreeWay) is not var (row, col)) return this;
        _beltPortals++;
        for (var i = 0; i < length; i++) Lay(row, col + i, right, right, i == 0 ? $", teleOutId: {_beltPortals}" : i == length - 1 ? $", teleInId: {_beltPortals}" : "");
        return this;
    }

    MixedBoard Walls(string members) => Times(4, () =>
    {
        var (row, col) = (Rng.Range(0, _rows - 1), Rng.Range(0, _cols - 1));
        _walls[Rng.Value < 0.5f ? (2 * row + 1, 2 * col) : (2 * row, 2 * col + 1)] = Any(members);
    });

    MixedBoard Portal()
    {
        if (Find(1, 1, IsBare) is not var (row, col)) return this;
        Set(row, col, "teleId: 1");
        if (Find(1, 1, IsBare) is var (outRow, outCol)) Set(outRow, outCol, "teleId: 2");
        else _cells[row, col]!.Remove("teleId");
        return this;
    }

    /// <summary>The camera goes on when no note is left in the lower part.</summary>
    MixedBoard Parts()
    {
        _seenRows = 5;
        var col = _cols / 2;
        foreach (var (row, part) in new[] { (_seenRows / 2, 1), (_rows - 1 - _seenRows / 2, 2) })
        {
            _cells[row, col] ??= new() { ["isShaft"] = "true" };
            Set(row, col, $"cameraTarget: {part}");
        }
        return Exits().Pieces("type: MusicNote, subType: 1-3").Target("MusicNote: 99");
    }

    MixedBoard Rails()
    {
        const string along = "roadNode: { entrySide: 8, exitSide: 16 }";
        var length = Rng.Range(4, _cols + 1);
        if (_cells.Cast<SortedDictionary<string, string>?>().Any(static cell => cell?.ContainsKey("roadNode") == true) || Find(1, length, IsBare) is not var (row, col)) return this;
        for (var i = 0; i < length; i++) Set(row, col + i, along);
        Set(row, col, "element: { type: TrainCarriage }");
        Set(row, col + length - 1, "element: { type: TrainStation }");
        return Target("TrainCarriage: 1");
    }
}

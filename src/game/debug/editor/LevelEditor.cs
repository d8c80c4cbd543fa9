/*
 * Connects the input fields, brush buttons and board view of the editor with one LevelDraft. Load
 * makes the draft from the game's tables, the handlers set up in OnCreate change it, and Show
 * writes its state back into the fields and the board. The draft, the board number and Level are
 * static, so they outlast this component, for instance while a board is being played; OnStart
 * takes the draft up again if it is of the wanted level. OnPlay hands over the board on view,
 * OnSave writes all boards to a file.
 */
using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>
/// Where makers change a level: they paint its boards, write its targets and moves, play it at once, and keep it as a file for content/levels. What they
/// have changed stays as long as the game runs, or until they open another level.
/// </summary>
public sealed class LevelEditor : Component, IEscape
{
    /// <summary>
    /// Special words in the brush field: the first takes up the next touched cell, the second puts
    /// it down again.
    /// </summary>
    const string Copy = "copy", Copied = "copied";

    /// <summary>What is painted most. Whatever else the board knows can be written, or copied from a cell that has it.</summary>
    static readonly string[] Brushes =
    [
        Copy, "hole", "bare", "no element", "no addition", "no obstacle", "no collection",
        "Jelly", "Jelly Red", "Jelly Blue", "Jelly Green", "Jelly Yellow", "Jelly Purple", "Jelly Brown", "Jelly Pink",
        "Bomb, subType: Horizontal", "Bomb, subType: Vertical", "Bomb, subType: Square", "Bomb, subType: Cross", "Bomb, subType: Color", "Fish",
        "IceLayer", "IceLayer, hp: 2", "Tiles", "Tiles, hp: 2", "RedCarpet",
        "Pretzel", "Pretzel, hp: 2", "Bubble", "Chain Red", "Chain Blue", "Container", "Container, hp: 2", "IceBlock",
        "CupCake", "Waffle", "Waffle, hp: 2", "Waffle, hp: 3", "HoneyJar", "JamJar", "PopcornBucket", "CottonCandy", "CottonCandyCreator", "BubbleNozzle",
        "MusicNote, subType: 1", "Button, subType: 1, hp: 4", "Treasure, hp: 5", "Lock Red", "AntiqueBox, hp: 3", "AddStep, subType: 3", "Stone", "ColorCopier",
        "Climber", "EndlessWell", "Alternater, subType: 1", "Mushroom, subType: 1", "MiceBox, hp: 2", "Clock, subType: 20", "Umbrella", "Table, hp: 8", "Lamp, hp: 2",
        "CuckooClock, hp: 2", "Door, hp: 5", "Key", "Statue, hp: 2", "Telephone", "MarkedJelly", "RedCarpetRolls", "FireWork, hp: 2", "Gift Red",
        "ToyDuck, direction: 1, rowSpan: 2, colSpan: 2", "ToyUnicorn, direction: 1, rowSpan: 2, colSpan: 1",
    ];

    static LevelDraft? _draft;
    static int _board;

    public InputField level, moves, size, targets, brush;
    public Text answer, boardText;
    public LevelDraftBoard board;
    public PropertyLayersView layers;

    /// <summary>The first of the brushes to choose from; the others are copies of it.</summary>
    public Button brushButton;

    /// <summary>
    /// Null stands for a hole, so a copied hole is painted as one.
    /// </summary>
    WqJSONObject? _copied;

    /// <summary>Layers that painting leaves as they are.</summary>
    readonly HashSet<string> _locked = [];

    /// <summary>
    /// Subscribed here so that it happens once, however often the editor is opened.
    /// </summary>
    static LevelEditor() => Runner.Resetting += static () => (_draft, _board, Level) = (null, 0, 0);

    /// <summary>The one that is opened; 0 for the player's own.</summary>
    public static int Level { get; set; }

    /// <summary>Where a level is kept until somebody puts it among the others.</summary>
    public static string FileOf(int level) => Path.Combine(Folders.Data, string.Create(CultureInfo.InvariantCulture, $"level_{level}.yaml"));

    protected override void OnCreate()
    {
        Object.Tag = EscapeTraverse.Tag;
        // The number of the open level is refused, because loading it again would throw away the
        // changes.
        level.Ended += _ => Read(level, static number => number != Level, Load);
        moves.Ended += _ => Read(moves, static number => number > 0, static number => _draft?.Moves = number);
        // Without a call of Show, a text with a mistake stays in the field to be corrected.
        // Success gives null, which clears the answer.
        targets.Ended += text => Tell(_draft?.SetTargets(text));
        size.Ended += Resize;
        board.Touched += Paint;
        // Hiding changes the picture and needs a redraw; a lock matters only at the next stroke.
        layers.SetView(LayerNames.Layers.Keys, (layer, seen) =>
        {
            Put(board.Hidden, layer, !seen);
            Show();
        }, (layer, locked) => Put(_locked, layer, locked));
        foreach (var text in Brushes)
        {
            var button = MakersView.AddButton(brushButton, text, () => brush.Value = text);
            // The brush is tried on a hole to get its picture. Brushes such as "hole" or "no
            // element" leave null, and their buttons show none.
            WqJSONObject? cell = null;
            LevelDraft.Paint(ref cell, text);
            var picture = button.GetInChildren<LevelDraftCell>()!;
            picture.Show(cell, [], silent: true);
            picture.Object.SetActive(cell is not null);
        }
        brush.Value = "Jelly";
    }

    protected override void OnStart()
    {
        UIManager.Instance!.CreateUIHierarchy();
        // Must be settled before the comparison below, which decides between going on with the
        // draft and loading.
        if (Level == 0) Level = GameManager.Instance!.User!.LevelStatus.Level;
        if (_draft?.Id == Level) Show();
        else Load(Level);
    }

    public bool CanEscape()
    {
        OnClose();
        return true;
    }

    public void OnClose() => GameManager.Instance!.GotoMapScene();

    /// <summary>As the game has it, without any changes.</summary>
    public void OnReload() => Load(Level);

    void Load(int id)
    {
        var config = GameConfig.Instance!;
        // All parts are looked up before anything is assigned, so after a failure the former
        // draft, board and Level remain.
        if (config.GetLevel(id) == null || config.GetConfig("levels")?.Get("levels")?.list?.Find(known => known?.GetInt("id", 0) == id) is not { } known || config.GetConfig($"seeds_{id}") is not { } seeds)
        {
            Tell($"there is no level {id}");
            return;
        }
        (_draft, _board, Level) = (new(known, seeds), 0, id);
        Show();
    }

    void Show()
    {
        // Nothing to show until a level has been loaded.
        if (_draft is not { } draft) return;
        level.Set($"{draft.Id}", tell: false);
        moves.Set($"{draft.Moves}", tell: false);
        targets.Set(draft.Targets, tell: false);
        // Columns come first, in the order in which Resize reads them.
        size.Set($"{draft.Columns(_board)} x {draft.Rows(_board)}", tell: false);
        boardText.Content = $"Board {_board + 1}/{draft.Boards}";
        board.Show(draft, _board);
    }

    public void OnNextBoard()
    {
        // Goes round: after the last board comes the first.
        if (_draft != null) _board = (_board + 1) % _draft.Boards;
        Show();
    }

    void Read(InputField field, Func<int, bool> isGood, Action<int> use)
    {
        // Show follows in either case, so a refused entry gives way to the draft's own value.
        if (int.TryParse(field.Value, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && isGood(number)) use(number);
        Show();
    }

    void Resize(string text)
    {
        // What isn't a number becomes 0, which the range below refuses along with sizes above the
        // limit.
        var numbers = text.Split('x', StringSplitOptions.TrimEntries).Select(static word => int.TryParse(word, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0).ToArray();
        // The text has columns first, while the draft's Resize takes rows first. Cells that are
        // cut off are gone: from 9 columns to 8 and back, the last one is bare.
        if (numbers is not [> 0 and <= LevelDraft.MostCells and var columns, > 0 and <= LevelDraft.MostCells and var rows]) Tell($"'{text}' should be like '9 x 9'");
        else if (_draft is { } draft && (draft.Columns(_board), draft.Rows(_board)) != (columns, rows)) draft.Resize(_board, rows, columns);
        Show();
    }

    static void Put(HashSet<string> among, string layer, bool belongs)
    {
        if (belongs) among.Add(layer);
        else among.Remove(layer);
    }

    void Paint(int row, int column)
    {
        if (_draft is not { } draft) return;
        var before = draft[_board, row, column];
        // A clone, so that the locked layers can still be read from the untouched cell.
        var cell = before?.Clone();
        if (brush.Value == Copy)
        {
            // The brush changes at once, so dragging on from the copied cell already paints with
            // it.
            _copied = cell;
            brush.Value = Copied;
        }
        else
        {
            // Cloned for each cell, or later strokes on one would change the others.
            if (brush.Value == Copied) cell = _copied?.Clone();
            else if (LevelDraft.Paint(ref cell, brush.Value) is { } wrong)
            {
                Tell(wrong);
                return;
            }
            // Noted before the locks take layers away, to tell a wanted bare cell from one that
            // they have emptied.
            var isBare = cell is { count: 0 };
            // Each locked layer gets its former content back, or is emptied if it had none. With
            // obstacles locked, "hole" over a cell with a waffle as obstacle leaves a cell with
            // just the waffle.
            foreach (var layer in _locked)
                if (before?.Get(layer) is { } kept) (cell ??= WqJSONObject.CreateDict()).Set(layer, kept);
                else cell?.Remove(layer);
            // A hole isn't filled by what can't be painted.
            if (before is null && !isBare && cell is { count: 0 }) cell = null;
            draft[_board, row, column] = cell;
            board.ShowCell(row, column);
        }
        Tell($"column {column + 1}, row {row + 1}: {(cell is null ? "a hole" : LevelDraft.Describe(cell))}");
    }

    public void OnPlay()
    {
        if (_draft is not { } draft) return;
        var data = draft.ToPlay(_board);
        // Builds the board once for trial, so that its exception becomes an answer here instead of
        // stopping the game's start.
        try { GridModel.Create(new SeedConfig(data.Get("seeds")!.list![0]!).grids[0]); }
        catch (Exception e)
        {
            Tell($"this board can't be played: {e.Message}");
            return;
        }
        GameManager.Instance!.TestLevelSeed(draft.Id, data: data);
    }

    public void OnSave()
    {
        if (_draft is not { } draft) return;
        // The name depends only on the level's number, so saving again replaces the earlier file.
        var file = FileOf(draft.Id);
        Tell(FileUtil.SafeWriteAllText(file, draft.Write()) ? $"kept as {file}" : $"{file} can't be written");
    }

    void Tell(string? text) => answer.Content = text ?? "";
}

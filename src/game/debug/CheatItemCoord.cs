namespace Brisklume;

/// <summary>Writes into every cell of the board how strong the addition, the piece and the blocker in it are, and below that its column and row.</summary>
public sealed class CheatItemCoord : Component
{
    const string Template = "Popup/CheatShowCoord";
    const float Nearer = 20;

    /// <summary>The text of one cell.</summary>
    public Text prototype;

    readonly Dictionary<CellModel, (Text Label, (int, int, int)? Shown)> _labels = [];

    /// <summary>Shows or hides them.</summary>
    public static void Switch(LevelController level)
    {
        if (level.gridsHolder!.GetInChildren<CheatItemCoord>(true) is { } known) known.Object.SetActive(!known.Object.ActiveSelf);
        else
        {
            var made = AssetUtility.InstantiatePrefab(Template)!;
            made.SetParent(level.gridsHolder, keepWorld: false);
            made.LocalPosition = new(0, 0, -Nearer);
        }
    }

    protected override void OnUpdate()
    {
        if (LevelController.current.Alive()?.currGridView.Alive()?.model is not { } board) return;
        foreach (var cell in new ActiveCellWalk(board))
        {
            if (!_labels.TryGetValue(cell, out var known)) known = (Label(cell), null);
            var now = (cell.addition?.hp ?? 0, ElementHp(cell.element), cell.obstacle?.hp ?? 0);
            if (known.Shown != now && !cell.isShaft) known.Label.Content = $"{now.Item1}:{now.Item2}:{now.Item3}\n{cell.col}:{cell.row}";
            _labels[cell] = (known.Label, now);
        }
    }

    Text Label(CellModel cell)
    {
        var label = prototype.Object.Clone(Object);
        label.SetActive(true);
        label.LocalPosition = new(cell.col, cell.row, 0);
        var text = label.Get<Text>()!;
        text.Content = $"{cell.col}:{cell.row}";
        return text;
    }

    /// <summary>Of clocks what they still count, and of mowers what they still wait for.</summary>
    static int ElementHp(ElementModel? element) => element switch
    {
        null => 0,
        { type: ElementType.Clock } => element.subType,
        { type: ElementType.Lawnmower, progress: { } progress } => progress.targetCount - progress.currentCount,
        _ => element.hp,
    };
}

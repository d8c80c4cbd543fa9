using WqKit;

namespace Brisklume;

// Special pieces that the player has brought along or bought.
public sealed partial class LevelController
{
    const float FORM_INTERVAL = 0.1f, FORM_ANIM_TIME = 0.5f;

    /// <summary>The lesson that is shown allows boosters, or wants one to be used where it points.</summary>
    public bool CanUsePropWhenShowTutor { get; set; }
    public bool MustUsePropWhenShowTutor { get; set; }

    /// <summary>Special pieces that wait for a settled board.</summary>
    readonly List<ElementModel> _elementBuffer = [];

    static ElementModel[] BombsOf(StartPropType type) => type switch
    {
        StartPropType.Stripe => [Bomb(BombType.Horizontal), Bomb(BombType.Vertical)],
        StartPropType.Square => [Bomb(BombType.Cross)],
        StartPropType.ColorBomb => [Bomb(BombType.Color)],
        _ => [],
    };

    /// <summary>What the player brings along for levels that he won in a row, until it has found its place.</summary>
    Queue<AutoStartPropType>? _lsActivityAward;

    void InitLsActivityAward()
    {
        if (_lsActivityAward != null) return;
        _lsActivityAward = [];
        if (ActivityManager.Find<LuckyStreakActivityController>() is not { } streaks || !streaks.GetIsShowAwardsInLevel()) return;
        foreach (var (type, count) in streaks.GetAwards(playingLevel: true))
            for (var i = 0; i < count; i++) _lsActivityAward.Enqueue(type);
    }

    static ElementModel BombOf(AutoStartPropType type) => Bomb(type switch
    {
        AutoStartPropType.Line => Rng.Range(0, 2) == 0 ? BombType.Horizontal : BombType.Vertical,
        AutoStartPropType.Square => BombType.Cross,
        _ => BombType.Color,
    });

    static ElementModel Bomb(BombType type) => ElementModel.CreateBomb(type, ElementColor.None);

    /// <summary>Jellies that nobody will miss: first those that no target asks for, then those whose colour never runs out.</summary>
    List<CellModel> GetCellsPropReplace()
    {
        var free = new List<CellModel>();
        var wanted = new List<CellModel>();
        foreach (var cell in new ActiveCellWalk(level!.currGrid))
        {
            if (cell is not { obstacle: null, element: { isJelly: true } jelly }) continue;
            if (level.CheckThenGetRemainNumOfTarget(ItemType.Element, (int)jelly.type, jelly.color) <= 0) free.Add(cell);
            else if (level.itemGeneratorManager?.countUnlimitedJelly.Contains(jelly.color) == true) wanted.Add(cell);
        }
        free.RandomShuffle();
        wanted.RandomShuffle();
        return [.. free, .. wanted];
    }

    /// <summary>Places the boosters that were chosen for this level. One that doesn't fit waits for the next settled board.</summary>
    bool UseStartProps()
    {
        if (GameManager.Instance is not { } game || gridsHolder == null) return false;
        InitLsActivityAward();
        if (game.SelectedStartPropDict.Count + _lsActivityAward!.Count == 0) return false;
        var cells = GetCellsPropReplace();
        var used = 0;
        while (_lsActivityAward.TryPeek(out var given) && used < cells.Count)
        {
            Place(cells[used], BombOf(given), used++);
            levelLog.AddAutoStartPropUsed(given, 1);
            _lsActivityAward.Dequeue();
        }
        foreach (var (type, count) in game.SelectedStartPropDict.ToArray())
        {
            var bombs = BombsOf(type);
            if (count <= 0 || bombs.Length == 0 || cells.Count - used < bombs.Length) continue;
            foreach (var bomb in bombs) Place(cells[used], bomb, used++);
            levelLog.AddStartPropUsed(type, 1);
            game.UseSelectedStartProp(type);
        }
        if (used > 0) Engine.isStable = false;
        return used > 0;
    }

    /// <summary>Nothing was done with them: the player can choose them again.</summary>
    void GiveBackStartProps()
    {
        foreach (var type in Enum.GetValues<StartPropType>())
            if (levelLog.usedProps.Remove(UserModel.GetSystemId(SysteItemType.StartProp, type), out var count))
                GameManager.Instance?.User?.AddStartProp(type, count, TrackGotSource.LeaveLevelWithNoMoves);
    }

    internal static void Place(CellModel cell, ElementModel bomb, int order)
    {
        GamePlayTracker.Instance.TrackPlaced(cell, (BombType)bomb.subType, order);
        Engine.ReplaceElementWithEffect(cell.element!, bomb, FORM_ANIM_TIME, order * FORM_INTERVAL);
    }

    public void AddElementToBuffer(ElementModel element) => _elementBuffer.Add(element);

    bool AddElementFromBufferToBoard()
    {
        if (_elementBuffer.Count == 0 || GetCellsPropReplace() is not { Count: > 0 } cells) return false;
        for (var i = 0; i < cells.Count && _elementBuffer.Count > 0; i++)
        {
            Place(cells[i], _elementBuffer[^1], i);
            _elementBuffer.RemoveAt(_elementBuffer.Count - 1);
        }
        Engine.isStable = false;
        return true;
    }
}

using System.Collections;

namespace Brisklume;

/// <summary>A step of a lesson while it is shown.</summary>
public sealed class TutorLayer : Component
{
    TutoBtn _view;
    TutorObj _things;
    bool _isShown;
    double _shownAt;

    public TutorConf Step { get; private set; }

    /// <summary>The move that is shown.</summary>
    public List<CellModel> CtrlList { get; private set; } = [];

    /// <summary>All moves that do what is taught, as from another side.</summary>
    List<SwapablePair> _moves = [];

    /// <summary>The player can have read it, or has done it.</summary>
    public bool IsHad => Step.tutoType is TutorType.Swap or TutorType.UseProp || _isShown && Clock.UnscaledTime - _shownAt >= TutoBtn.ReadTime;

    /// <summary>What is lit, by what belongs together.</summary>
    readonly List<List<CellModel>> _groups = [];
    public IEnumerable<CellModel> HighlightCells => _groups.SelectMany(static group => group);

    static LevelController? Level => LevelController.current.Alive();

    /// <summary>None when the board offers nothing to which it could point.</summary>
    public static TutorLayer? Create(TutorConf step, TutorObj things, float delay)
    {
        if (UIManager.Instance?.GetHolderByType(UIHolderType.Effect) is not { } holder || AssetUtility.InstantiatePrefab("Tutor/TutorCanvas") is not { } made) return null;
        made.SetParent(holder, keepWorld: false);
        var layer = made.Add<TutorLayer>();
        (layer.Step, layer._things, layer._view) = (step, things, made.Get<TutoBtn>()!);
        if (!layer.FindCells())
        {
            made.Destroy();
            return null;
        }
        if (step.tutoType == TutorType.UseProp && Level is { } level) (level.CanUsePropWhenShowTutor, level.MustUsePropWhenShowTutor) = (true, true);
        layer.StartRoutine(layer.Show(delay));
        return layer;
    }

    // ---- what it is about

    bool FindCells() => Step.tutoType switch
    {
        TutorType.Swap => FindMove(),
        TutorType.UseProp => GameManager.Instance!.User!.GetProp(PropsType.Spoon) > 0 && FindThings(),
        _ => Step.hightCells.Count == 0 || FindThings(),
    };

    /// <summary>The best move of the kind that is taught; one that does nothing else is clearer.</summary>
    bool FindMove()
    {
        _moves = Engine.Instance.GetAllSwapablePairs(Engine.Instance.grid.activeRange)?.FindAll(Teaches) ?? [];
        if (_moves.MinBy(static move => move.Matches.Count) is not { } best) return false;
        CtrlList = [best.activeCell, best.passiveCell];
        _groups.Add([.. CtrlList.Union(best.Matches.Find(Teaches)?.matchCells ?? [])]);
        return true;
    }

    /// <summary>Whether the player may touch this piece, and swap it with that one.</summary>
    public bool Allows(CellModel cell, CellModel? with) =>
        Step.tutoType != TutorType.Swap || _moves.Exists(move => Has(move, cell) && (with == null || with != cell && Has(move, with)));

    static bool Has(SwapablePair move, CellModel cell) => move.activeCell == cell || move.passiveCell == cell;

    bool Teaches(SwapablePair move) =>
        Step.forms == "Pair" ? move.activeCell.element is { isBomb: true } && move.passiveCell.element is { isBomb: true } : move.Matches.Exists(Teaches);

    bool Teaches(MatchInfo match) => Step.forms == match.complex switch
    {
        null => "Three",
        { isBomb: true, subType: (int)BombType.Horizontal or (int)BombType.Vertical } => "Line",
        var piece => $"{(BombType)piece.subType}",
    };

    /// <summary>Some of each kind: of the first those nearest to the middle of the board, of the others those nearest to these.</summary>
    bool FindThings()
    {
        var grid = Engine.Instance.grid;
        var range = grid.activeRange;
        var near = new Vector2(range.minCol + range.maxCol, range.minRow + range.maxRow) / 2;
        foreach (var what in Step.hightCells)
        {
            var all = new List<CellModel>();
            foreach (var cell in new ActiveCellWalk(grid))
                if (Holds(cell, what)) all.Add(cell);
            if (all.Count == 0 || FindMoveOn(what, all)) continue;
            var first = all.MinBy(cell => Vector2.DistanceSquared(new(cell.col, cell.row), near))!;
            near = new(first.col, first.row);
            _groups.Add(Step.tutoType == TutorType.UseProp ? [first] : Together(all, first));
        }
        // What falls in is shown with the place where it comes out.
        if (Step.hightCells.Contains("Portal") && _groups.Count > 0) _groups.Add([.. _groups[0].Select(cell => grid.GetPortalByCell(cell)!.teleOut!)]);
        return _groups.Count > 0;
    }

    /// <summary>How much of it a match clears. What goes when something matches right there is shown with such a move.</summary>
    static int Clears(MatchInfo match, string what, List<CellModel> all) => what switch
    {
        nameof(AdditionType.IceLayer) or nameof(AdditionType.Tiles) or nameof(ObstacleType.Pretzel) or nameof(ObstacleType.IceBlock) or nameof(ObstacleType.Bubble) or "FireworkPillows" => match.matchCells.Count(all.Contains),
        "GiftPiece" => match.complex == null ? 0 : match.matchCells.Count(all.Contains),
        "Planks" => Engine.Instance.grid.GetRectBorders(match.matchCells, hasOutSide: false).Count(static wall => !wall.IsSteady),
        _ => 0,
    };

    bool FindMoveOn(string what, List<CellModel> all)
    {
        var moves = from move in Engine.Instance.GetAllSwapablePairs(Engine.Instance.grid.activeRange) ?? []
                    from match in move.Matches
                    let clears = Clears(match, what, all)
                    where clears > 0
                    orderby clears descending, match.matchCells.Count descending
                    select (move, match);
        if (moves.FirstOrDefault() is not ({ } best, { } shown)) return false;
        CtrlList = [best.activeCell, best.passiveCell];
        _groups.Add([.. CtrlList.Union(shown.matchCells)]);
        return true;
    }

    /// <summary>What the player may do next about the things: a match on them or beside them. It isn't lit, but no words lie on it.</summary>
    IEnumerable<CellModel> FindNextMatch()
    {
        if (CtrlList.Count > 0 || Step.tutoType == TutorType.UseProp) return [];
        var matches = from move in Engine.Instance.GetAllSwapablePairs(Engine.Instance.grid.activeRange) ?? []
                      from match in move.Matches
                      where match.matchCells.Any(cell => HighlightCells.Any(lit => cell.pos.DistanceTo(lit.row, lit.col) <= 1))
                      select match.matchCells.Union([move.activeCell, move.passiveCell]);
        return matches.FirstOrDefault([]);
    }

    /// <summary>A few neighbours of one kind, or one that is larger than a cell.</summary>
    static List<CellModel> Together(List<CellModel> all, CellModel first)
    {
        const int most = 4;
        if (first.curtain != null) return all.FindAll(cell => cell.curtain == first.curtain);
        if (first.collectionModel is { } hidden && hidden.rowSpan * hidden.colSpan > 1 && !all.Exists(static cell => cell.collectionModel == null)) return all.FindAll(cell => cell.collectionModel == hidden);
        if (first.element is { isRanged: true } large) return all.FindAll(cell => cell.element == large);
        return [.. all.Where(cell => cell.pos.DistanceTo(first.row, first.col) <= 1).Take(most)];
    }

    /// <summary>By the names that levels use for pieces and layers.</summary>
    public static bool Holds(CellModel cell, string what) => what switch
    {
        "Bomb" => cell.element is { isBomb: true },
        "BigBomb" => cell.element is { isBigBomb: true },
        "GiftPiece" => cell.element is { isGift: true },
        "FireworkPillows" => cell.element is { IsJellyOrMarkedJelly: true, color: ElementColor.MagicMirror },
        "Jam" => cell.hasJam,
        "Conveyor" => cell.conveyor != null,
        "Portal" => cell.isInTeleporter,
        "DyeRug" => cell.dyeRug != null,
        "Curtain" => cell.curtain is { isOpen: false },
        "Exit" => cell.isExit,
        "Road" => cell.roadNodeModel != null,
        "Wall" => Engine.Instance.grid.GetRectBorders(cell.row, cell.row, cell.col, cell.col, hasOutSide: true).Count > 0,
        "Planks" => Engine.Instance.grid.GetRectBorders(cell.row, cell.row, cell.col, cell.col, hasOutSide: true).Any(static wall => !wall.IsSteady),
        "Telephone" => Engine.Instance.grid.telephoneCurrent is { } rings ? cell.element == rings.Value : cell.element is { type: ElementType.Telephone },
        _ => $"{cell.element?.type}" == what || $"{cell.obstacle?.type}" == what || $"{cell.addition?.type}" == what || $"{cell.collectionModel?.type}" == what,
    };

    // ---- showing it

    IEnumerator Show(float delay)
    {
        yield return Wait.Seconds(delay);
        while (Level is { IsPraising: true }) yield return null;
        _view.Say(Step.npc, Step.desc);
        if (Level is { currGridView: { } board } level && _groups.Count > 0)
        {
            level.gridMaskForUseProp.Alive()?.Show(HighlightCells.Select(static cell => cell.pos));
            foreach (var group in _groups.Append([.. FindNextMatch()]).Where(static group => group.Count > 0))
            {
                var (col, row) = (group.Min(static cell => cell.col), group.Min(static cell => cell.row));
                var (lastCol, lastRow) = (group.Max(static cell => cell.col), group.Max(static cell => cell.row));
                _view.Surround(() => (At(col - 0.5f, row - 0.5f), At(lastCol + 0.5f, lastRow + 0.5f)));
            }
            if (CtrlList is [var from, var to]) _view.ShowHand(() => (Below(from), Below(to)), drags: true);

            Vector3 At(float col, float row) => board.Object.ToWorld(new(col, row, 0));
            // The piece stays in sight.
            Vector3 Below(CellModel cell) => At(cell.col + 0.22f, cell.row - 0.28f);
        }
        foreach (var name in Step.gameObjNames)
            if (_things.GetObject(name) is { Active: true } thing)
            {
                _view.Light(thing);
                if (Step.tutoType != TutorType.Show) _view.ShowHand(thing);
            }
        _view.Show();
        (_isShown, _shownAt) = (true, Clock.UnscaledTime);
    }

    /// <summary>An explanation holds nobody up: the next click, wherever it goes, ends it. So does a box that opens over the board.</summary>
    protected override void OnUpdate()
    {
        if (_isShown && Step.actScene == "level" && UIBoxOverlay.HasBox)
        {
            TutorManager.Instance!.Skip();
            return;
        }
        if (Step.tutoType is TutorType.Swap or TutorType.UseProp || !IsHad) return;
        foreach (var touch in Input.Touches)
            if (touch.Phase == TouchPhase.Ended)
            {
                TutorManager.Instance!.TutoDone();
                return;
            }
    }

    public void Close()
    {
        if (Level is { } level)
        {
            level.gridMaskForUseProp.Alive()?.Hide();
            (level.CanUsePropWhenShowTutor, level.MustUsePropWhenShowTutor) = (false, false);
        }
        Object.Destroy();
    }
}

using System.Collections;

namespace Brisklume;

/// <summary>A step of a lesson while it is shown.</summary>
public sealed class TutorLayer : Component
{
    /// <summary>Seconds in which no click ends it, so that it can be seen.</summary>
    const float ReadTime = 0.6f;

    TutoBtn _view = null!;
    TutorObj _things = null!;
    bool _isShown;
    double _shownAt;

    public TutorConf Step { get; private set; } = null!;

    /// <summary>What the player may move, and what is lit.</summary>
    public List<CellModel> CtrlList { get; private set; } = [];
    public List<CellModel> HighlightCells { get; private set; } = [];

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

    /// <summary>The best move of the kind that is taught.</summary>
    bool FindMove()
    {
        if (Engine.Instance.GetAllSwapablePairs(Engine.Instance.grid.activeRange)?.Find(Teaches) is not { } best) return false;
        CtrlList = [best.activeCell, best.passiveCell];
        HighlightCells = [.. CtrlList.Union(best.activeMatchInfo?.matchCells ?? [])];
        return true;
    }

    bool Teaches(SwapablePair move)
    {
        if (Step.forms == "Pair") return move.activeCell.element is { isBomb: true } && move.passiveCell.element is { isBomb: true };
        return move.Matches.Exists(match => Step.forms == match.complex switch
        {
            null => "Three",
            { isBomb: true, subType: (int)BombType.Horizontal or (int)BombType.Vertical } => "Line",
            var piece => $"{(BombType)piece.subType}",
        });
    }

    /// <summary>A few that lie together, the nearest to the middle of the board; any pieces, when it matters little which.</summary>
    bool FindThings()
    {
        const int most = 4;
        var grid = Engine.Instance.grid;
        var range = grid.activeRange;
        var middle = new Vector2(range.minCol + range.maxCol, range.minRow + range.maxRow) / 2;
        var all = new List<CellModel>();
        foreach (var cell in new ActiveCellWalk(grid))
            if (Step.hightCells.Count == 0 ? cell.element != null : Step.hightCells.Any(what => Holds(cell, what))) all.Add(cell);
        if (all.Count == 0) return false;
        var first = all.MinBy(cell => Vector2.DistanceSquared(new(cell.col, cell.row), middle))!;
        HighlightCells = [.. all.Where(cell => cell.pos.DistanceTo(first.row, first.col) <= 1).Take(most)];
        return true;
    }

    /// <summary>By the names that levels use for pieces and layers.</summary>
    static bool Holds(CellModel cell, string what) => what switch
    {
        "Bomb" => cell.element is { isBomb: true },
        "Jam" => cell.hasJam,
        "Conveyor" => cell.conveyor != null,
        "Portal" => cell.teleporterId > 0,
        "DyeRug" => cell.dyeRug != null,
        "Curtain" => cell.curtain != null,
        "Exit" => cell.isExit,
        "Road" => cell.roadNodeModel != null,
        "Wall" => Engine.Instance.grid.GetRectBorders(cell.row, cell.row, cell.col, cell.col, hasOutSide: true).Count > 0,
        _ => $"{cell.element?.type}" == what || $"{cell.obstacle?.type}" == what || $"{cell.addition?.type}" == what || $"{cell.collectionModel?.type}" == what,
    };

    // ---- showing it

    IEnumerator Show(float delay)
    {
        yield return Wait.Seconds(delay);
        if (Step.desc != "") _view.Say(Step.npc, Step.desc);
        if (Level is { currGridView: { } board } level && HighlightCells.Count > 0)
        {
            level.gridMaskForUseProp.Alive()?.Show(HighlightCells.Select(static cell => cell.pos));
            foreach (var cell in HighlightCells) _view.Surround(Corner(cell, -0.5f), Corner(cell, 0.5f));
            if (CtrlList.Count > 0) _view.ShowHand(Corner(CtrlList[0], 0), Corner(CtrlList[1], 0));

            Vector3 Corner(CellModel cell, float side) => board.Object.ToWorld(new(cell.col + side, cell.row + side, 0));
        }
        foreach (var name in Step.gameObjNames)
            if (_things.GetObject(name) is { Active: true } thing)
            {
                _view.Light(thing);
                if (Step.tutoType != TutorType.Show) _view.ShowHand(thing.Position);
            }
        _view.shade.SetActive(true);
        if (Step.desc != "") _view.PlaceWords();
        (_isShown, _shownAt) = (true, Clock.UnscaledTime);
    }

    /// <summary>An explanation holds nobody up: the next click, wherever it goes, ends it.</summary>
    protected override void OnUpdate()
    {
        if (!_isShown || Step.tutoType is TutorType.Swap or TutorType.UseProp || Clock.UnscaledTime - _shownAt < ReadTime) return;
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

using WqKit;

namespace Brisklume;

// The turns that blockers take after the player's move, once the board has settled. Each comes once a round, at most one at a time.
public sealed partial class Engine
{
    /// <summary>One row for each turn, in order. It acts when it has started something, or has shown that it is there.</summary>
    static readonly (Func<RoundInfo, bool> isDue, Func<Engine, bool> act)[] Turns =
    [
        (static r => !Mark(ref r.isClimberMoved), static e => e.MoveClimbers()),
        (static r => !Mark(ref r.isConveyorMoved), static e => e.ConveyorsRun()),
        (static r => !Mark(ref r.isDyeRugsTakEffect), static e => e.DyeRugsTakeEffect()),
        (static r => !Mark(ref r.isAlternaterChanged), static e => e.ChangeAlternater()),
        (static r => !Mark(ref r.isLittleMushroomGrowuped), static e => e.LittleMushroomGrowUp()),
        (static r => !Mark(ref r.isBubbleMoved), static e => e.BreakBubbles()),
        (static r => !r.isCottonEliminated && !Mark(ref r.isCottonSprawled), static e => e.SprawlCottonCandy()),
        (static r => !Mark(ref r.isClockChecked), static e => e.TryTriggerClockCountDown()),
        (static r => !Mark(ref r.isCuckooClockCountDown), static e => e.TryTriggerCuckooClockCountDown()),
        (static r => !Mark(ref r.isTelephoneRinged), static e => e.TryRingNextTelephone()),
        (static r => !Mark(ref r.isCurtainSwitched), static e => e.TrySwitchCurtains()),
        (static r => !Mark(ref r.isClimberGenerated), static e => e.GenerateClimbers()),
    ];

    /// <summary>Sets a mark and tells whether it was set before.</summary>
    static bool Mark(ref bool mark)
    {
        var was = mark;
        mark = true;
        return was;
    }

    /// <summary>After a swap or a tapped bomb. Whether a turn acted; the others then wait for the next settled board.</summary>
    bool CheckRoundEndTasks()
    {
        if (_grid == null) return false;
        foreach (var (isDue, act) in Turns)
            if (isDue(round) && act(this)) return true;
        return false;
    }

    /// <summary>After a booster only a telephone that it destroyed passes its turn on.</summary>
    bool CheckRoundEndTasksUseProp() =>
        _grid != null && !Mark(ref round.isTelephoneRinged) && _grid.telephoneCurrent is { Value.isDead: true } && TryRingNextTelephone();

    CellModel[]? All(CellFilter filter) => GetActiveCells(_grid!, filter, false, int.MaxValue);

    /// <summary>Climbers rise by one cell, past the piece above them; those at the top leave.</summary>
    bool MoveClimbers()
    {
        if (All(static c => c is { obstacle: null, element.type: ElementType.Climber }) is not { } climbers) return false;

        // From the piece above a stack of climbers down through the stack.
        var below = new Dictionary<CellModel, CellModel>();
        foreach (var cell in climbers)
            if (cell.prev == null) AddCommand(new ExitClimberCmd(cell));
            else if (cell.prev.moveable && !_grid!.IsBorderBlock(cell, cell.prev)) below[cell.prev] = cell;
        foreach (var top in below.Keys)
        {
            if (climbers.Contains(top) || top.HasBubble) continue;
            var chain = new List<CellModel> { top };
            while (below.TryGetValue(chain[^1], out var next)) chain.Add(next);
            AddCommand(new MoveClimberCmd(chain));
        }
        return true;
    }

    bool ConveyorsRun()
    {
        var free = _grid!.conveyorBelts?.FindAll(static b => b.isActive && !b.conveyorCells.Exists(static c => c.isBlockConveyor));
        if (free is not { Count: > 0 }) return false;
        AddCommand(new ConveyorMoveCmd(free), ConveyorMoveCmd.CONVEYOR_MOVE_START_DELAY);
        return true;
    }

    bool DyeRugsTakeEffect()
    {
        if (All(CellModel.VerifyHasDyeRug) is not { } rugs) return false;
        foreach (var cell in rugs)
            if (cell is { obstacle: null, element: { } element } && element.CanDyeing()) AddCommand(new DyeRugTakeEffectCmd(cell));
        SoundManager.DyeRugTakeEffect();
        return true;
    }

    bool ChangeAlternater()
    {
        if (All(static c => c.element is { type: ElementType.Alternater }) is not { } cells) return false;
        AddCommand(new SwitchAlternaterStateCmd(cells));
        return true;
    }

    bool LittleMushroomGrowUp()
    {
        var mushrooms = _grid!.GetAllLittleMushroomModels();
        foreach (var mushroom in mushrooms)
        {
            mushroom.subType--;
            currGridView?.GetElement(mushroom)?.UpdateView();
        }
        return mushrooms.Count > 0;
    }

    /// <summary>Bubbles that have reached the top of the board pop, and nozzles beside it push in what is missing. It acts while there are any.</summary>
    bool BreakBubbles()
    {
        var remain = 0;
        foreach (var cell in All(static c => c.HasBubble) ?? [])
            if (cell.CanBreakBubble || cell.prev == null || !_grid!.IsActiveCell(cell.prev)) ObstacleDisappear(cell);
            else remain++;
        return SprayOutBubbles(_grid!.maxActiveBubbleNum - remain) || remain > 0;
    }

    bool SprayOutBubbles(int amount)
    {
        var free = _grid!.outBubbleNozzles.FindAll(nozzle => _grid.GetActiveCellAt(nozzle.targetPos.row, nozzle.targetPos.col) is { CanBubbled: true });
        if (amount < free.Count) free.RandomShuffle();
        amount = Math.Min(amount, free.Count);
        for (var i = 0; i < amount; i++) AddCommand(new AddBubbleCmd(_grid.GetCellAt(free[i].targetPos)!, free[i]));
        return amount > 0;
    }

    public void ObstacleDisappear(CellModel cell)
    {
        if (cell.obstacle is not { } obstacle) return;
        cell.RemoveObstacle();
        obstacle.hp = 0;
        AddCommand(new ObstacleDisappearCmd(obstacle));
    }

    /// <summary>Cotton candy takes a piece beside it, plain ones first. Without any left, its makers do.</summary>
    bool SprawlCottonCandy()
    {
        var fromCreator = false;
        if (All(static c => c.element is { type: ElementType.CottonCandy }) is not { } sources)
        {
            if (All(static c => c.element is { type: ElementType.CottonCandyCreator }) is not { } creators) return false;
            (sources, fromCreator) = (creators, true);
        }
        var targets = new List<CellModel>();
        foreach (var source in sources)
            foreach (var side in SIDE_DIRECTIONS)
                if (_grid!.GetActiveCellByDirection(source.row, source.col, side) is { available: true, obstacle: null, conveyor: null, element: { } element } cell
                    && (element.isJelly || element is { isBomb: true, isBigBomb: false }) && !_grid.IsBorderBlock(source, cell) && !targets.Contains(cell))
                    targets.Add(cell);
        if (targets.Count == 0) return false;
        targets.RandomShuffle();
        var target = targets.Find(static c => c.element!.isJelly) ?? targets[0];
        AddCommand(fromCreator ? new SprawlCottonFromCreatorCmd(target) : new SprawlCottonCmd(target));
        return true;
    }

    bool TryTriggerClockCountDown()
    {
        if (All(static c => c.element is { type: ElementType.Clock } && !c.HasChain) is not { } clocks) return false;
        AddCommand(new CountDownClockCmd(clocks, -1));
        return true;
    }

    /// <summary>The player has bought moves: the clocks get as many.</summary>
    public bool TryTriggerClockCountUp(int amount)
    {
        round.isClockChecked = true;
        if (_grid == null || All(static c => c.element is { type: ElementType.Clock }) is not { } clocks) return false;
        AddCommand(new CountUpClockCmd(clocks, amount));
        Unsettle();
        return true;
    }

    /// <summary>A cuckoo clock that one more hit would finish has a round's time; then it starts anew.</summary>
    bool TryTriggerCuckooClockCountDown()
    {
        var due = new List<CellModel>();
        foreach (var cell in All(static c => c.element is { type: ElementType.CuckooClock, hp: > 0 }) ?? [])
        {
            var clock = cell.element!;
            if (clock.recoverHp) due.Add(cell);
            clock.recoverHp = !clock.recoverHp && clock.hp == 1;
        }
        if (due.Count > 0) AddCommand(new ResetCuckooClockCmd(due));
        return due.Count > 0;
    }

    bool TryRingNextTelephone()
    {
        if (_grid!.telephoneSorted.Count < 2) return false;
        AddCommand(new RingNextTelephoneCmd());
        return true;
    }

    bool TrySwitchCurtains()
    {
        var curtains = _grid!.AllCells().Where(static c => c.isCellInCurtainLeftCornor).Select(static c => c.curtain!).ToList();
        if (curtains.Count > 0) AddCommand(new CurtainSwitchCmd(curtains));
        return curtains.Count > 0;
    }

    /// <summary>New climbers come where the first ones stood, as many as the level still asks for.</summary>
    bool GenerateClimbers()
    {
        const float changeTime = 0.2f;
        if (_grid!.climbers.Count == 0) return false;
        var there = All(static c => c.element is { type: ElementType.Climber })?.Length ?? 0;
        var places = _grid.climbers.FindAll(static c => c.element is { IsJellyOrMarkedJelly: true, isMovable: true, color: not ElementColor.MagicMirror });
        var count = Math.Min(Math.Min(_grid.climbers.Count, _level?.GetRemainTargetClimberNum() ?? 0) - there, places.Count);
        if (count <= 0) return false;
        places.RandomShuffle();
        foreach (var cell in places[..count])
            AddCommand(new JammingTimeCmd(cell.element!, new ElementModel(ElementType.Climber, 0, cell.element!.color), changeTime, JammingTimeCmd.Source.Undefined));
        return true;
    }
}

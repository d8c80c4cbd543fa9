using WqKit;

namespace Brisklume;

// What blockers do whenever the board has settled, and pieces that leave it.
public sealed partial class Engine
{
    const int JamReach = 8, PlatformSize = 2;

    /// <summary>Pieces that somebody already replaces in this round.</summary>
    readonly HashSet<ElementModel> _replaceList = [];

    /// <summary>The fly mobs that wait on their platform.</summary>
    public List<ElementModel> alternateFlyMobs { get; } = [];

    /// <summary>The first that has something to do acts; the others wait for the next settled board.</summary>
    bool CheckStableStateBasedTasks() =>
        _grid != null && (LawnmowersToRun() || TriggerJamJars() || TriggerPopcorns() || TriggerBubbleNozzles() || TryRollToyTrain());

    bool LawnmowersToRun()
    {
        var ready = GetActiveCells(_grid!, static c => c is { obstacle: null, element: { type: ElementType.Lawnmower, isInvincible: true } }, false, int.MaxValue);
        foreach (var cell in ready ?? []) AddCommand(new DelayElimLawnmower(cell));
        return ready != null;
    }

    /// <summary>Blockers of a kind whose count has run down.</summary>
    List<CellModel> GetWaitingTriggerCells(ElementType type)
    {
        var ready = new List<CellModel>();
        foreach (var cell in ActiveCells())
            if (cell.element is { isReadyToTrigger: true } element && element.type == type) ready.Add(cell);
        return ready;
    }

    bool TriggerJamJars()
    {
        var acted = false;
        foreach (var cell in GetWaitingTriggerCells(ElementType.JamJar))
        {
            var jar = cell.element!;
            var targets = GetJamJarTargets(cell);
            if (targets.Count > 0)
            {
                acted = true;
                currGridView?.GetElement(jar)?.ShowTriggerAnim();
                SoundManager.JamJarEruption();
            }
            foreach (var target in targets) SprawlJam(target, EffectController.PlayTriggerFlyAnim(jar, target.pos));
            jar.ResetTriggerCD();
        }
        return acted;
    }

    /// <summary>Free cells first; those under an obstacle only fill up what is missing.</summary>
    List<CellModel> GetJamJarTargets(CellModel jar)
    {
        var amount = GameConfig.GetSpawnNumber(ElementType.JamJar);
        var free = new List<CellModel>();
        var covered = new List<CellModel>();
        for (var row = jar.row - JamReach; row <= jar.row + JamReach; row++)
            for (var col = jar.col - JamReach; col <= jar.col + JamReach; col++)
                if (_grid!.GetActiveCellAt(row, col) is { CanJam: true } cell && cell != jar)
                    (cell.HasObstacle ? covered : free).Add(cell);
        while (free.Count < amount && covered.Count > 0)
        {
            var i = Rng.Range(0, covered.Count);
            free.Add(covered[i]);
            covered.RemoveAt(i);
        }
        free.RandomShuffle();
        return free.Count > amount ? free[..amount] : free;
    }

    bool TriggerPopcorns()
    {
        var buckets = GetWaitingTriggerCells(ElementType.PopcornBucket);
        if (buckets.Count > 0) AddCommand(new TriggerPopcornBucketCmd(buckets));
        return buckets.Count > 0;
    }

    bool TriggerBubbleNozzles()
    {
        const float sprayDelay = 0.2f;
        var acted = false;
        foreach (var cell in GetWaitingTriggerCells(ElementType.BubbleNozzle))
        {
            var nozzle = cell.element!;
            currGridView?.GetElement(nozzle)?.ShowTriggerAnim();
            if (GetActiveCells(_grid!, CellModel.VerifyBubbleWrapped, true, GameConfig.GetSpawnNumber(ElementType.BubbleNozzle)) is { } targets)
            {
                AddCommand(new SprayBubblesCmd(nozzle, targets), sprayDelay);
                acted = true;
            }
            nozzle.ResetTriggerCD();
        }
        return acted;
    }

    bool TryRollToyTrain()
    {
        if (_grid!.trainModel is not { ticketCount: > 0 } train || !train.IsActive) return false;
        AddCommand(new TrainRollingCmd());
        return true;
    }

    /// <summary>Whether jam could be spread there.</summary>
    public bool SprawlJam(CellModel cell, float delay)
    {
        if (cell.hasJam) return false;
        cell.hasJam = true;
        _level?.TryAddElimItemToTargets(ItemType.Jam, 0, ElementColor.None);
        AddCommand(new SprawlJamCmd(cell, delay));
        return true;
    }

    /// <summary>Covers a cell with honey. The level then asks for one more, and for one less of what lay there.</summary>
    public bool SplashHoney(CellModel cell)
    {
        if (!cell.CanHoney) return false;
        var replaced = cell.AddAddition(AdditionType.Honey, 1);
        _level?.TryAddReqItemToTargets(ItemType.Addition, (int)AdditionType.Honey, ElementColor.None);
        if (replaced != null && replaced.type != AdditionType.Honey) _level?.TryReduceReqItemToTargets(ItemType.Addition, (int)replaced.type, ElementColor.None);
        AddCommand(new AddAdditionCmd(cell.addition!, replaced));
        return true;
    }

    /// <summary>Plain jellies first, marked ones after them; never one that is popcorn already or that another bucket has taken.</summary>
    public List<CellModel> GetReplaceablePopcornTarget(int amount)
    {
        var targets = new List<CellModel>();
        Take(CellModel.VerifySpawnPopcorn);
        Take(CellModel.VerifySpawnPopcornMarkedJelly);
        return targets;

        void Take(CellFilter filter)
        {
            if (targets.Count >= amount) return;
            foreach (var cell in GetActiveCells(_grid!, filter, true, int.MaxValue) ?? [])
            {
                if (_replaceList.Add(cell.element!)) targets.Add(cell);
                if (targets.Count >= amount) return;
            }
        }
    }

    public void ChangePopcorn(ElementModel element, float delay) =>
        AddCommand(new JammingTimeCmd(element, element.isMarkedJelly ? ElementModel.CreateMarkedPopcorn() : ElementModel.CreatePopcorn(), delay, JammingTimeCmd.Source.PopcornBucket));

    void HandleThingsForExits()
    {
        if (_grid is not { exits.Count: > 0 }) return;
        foreach (var cell in _grid.exits)
            if (cell is { HasStableElement: true, obstacle: null or { isMovable: true }, element: { isExitable: true } element }) ExitElement(cell, element);
    }

    /// <summary>The bubble around a piece stays behind, and pops.</summary>
    void ExitElement(CellModel cell, ElementModel element)
    {
        ObstacleDisappear(cell);
        cell.ReplaceElement(null);
        SetCellRecvDelayTime(element.range, RecvDelay);
        var target = _level?.TryAddElimItemToTargets(ItemType.Element, (int)element.type, element.color) ?? -1;
        ModelBinder.OnPropChanged("OnExitElement", element);
        AddCommand(new ExitElementCmd(element, target));
    }

    /// <summary>Fills the platform up from the fly mobs that are still to come. Whether any came.</summary>
    public bool CreateAlternateFlyMobs(bool withAnimation)
    {
        var added = new List<ElementModel>();
        while (alternateFlyMobs.Count < PlatformSize && _level?.CreateFlyMob() is { } color and not ElementColor.None)
        {
            var mob = ElementModel.CreateFlyMob(color);
            alternateFlyMobs.Add(mob);
            added.Add(mob);
        }
        if (withAnimation)
            foreach (var mob in added) LevelController.current.Alive()?.alternateFlyMobPlatform.Alive()?.AddMob(mob);
        return added.Count > 0;
    }

    /// <summary>The mouse goes to another cell, or back to its own.</summary>
    public void StartMouseMoveCmd(MouseModel mouse) =>
        AddCommand(mouse.toCell == mouse.fromCell ? new MouseMoveBackCmd(mouse, _miceHelper) : new MouseMoveCmd(mouse, _miceHelper));
}

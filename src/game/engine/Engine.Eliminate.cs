using WqKit;

namespace Brisklume;

// Hits: every one of them, whatever made it, goes through EliminateCell. It reaches the obstacle over the piece, the piece, or what lies below.
public sealed partial class Engine
{
    /// <summary>For how long a hit keeps its cell closed, unless its command says otherwise.</summary>
    public const float RecvDelay = 0.334f;

    readonly ElimChecker _elimChecker = new();

    /// <summary>Neighbours that are still to be hit, and by whom.</summary>
    readonly List<(CellModel cell, SideElimData origin)> _sideElims = [];

    /// <summary>The match that is being eliminated: its own cells are no neighbours of it.</summary>
    readonly HashSet<CellModel> _currCheckMatchCells = [];

    /// <param name="elimSilently">The piece is hit with all that follows, but its own command isn't started: somebody else tells its end.</param>
    /// <param name="jamSourceCell">Where the hit comes from, if jam lies there: it spreads.</param>
    /// <param name="origin">For hits on neighbours the piece that was eliminated beside them.</param>
    public void EliminateCell(CellModel? cell, ElimSource source, bool elimSilently = false, CellModel? jamSourceCell = null, SideElimData? origin = null)
    {
        if (cell == null) return;
        currGridView?.ShakeCurtain(cell);
        if (source.Has(ElimSource.Match) && jamSourceCell is { hasJam: true }) SprawlJam(cell, 0);
        if (cell.obstacle is { } obstacle && !HitObstacle(cell, obstacle, source)) return;

        if (cell.element is { } element && !(source.Has(ElimSource.Lawnmower) && (element.isMusicNote || element.isColorBomb)))
            HitElement(cell, element, source, elimSilently, jamSourceCell, origin);
        else if (cell.addition is { } addition && (!source.Has(ElimSource.Bomb | ElimSource.Side | ElimSource.Umbrella) || addition.isElimByBomb))
            CrushAddition(addition, collect: true);
    }

    /// <summary>Whether the hit goes on to the piece below. An obstacle shields it, also from the hit that breaks it.</summary>
    bool HitObstacle(CellModel cell, ObstacleModel obstacle, ElimSource source)
    {
        if (CanBreakObstacle(source, obstacle) && _elimChecker.PassMultipleHit(source, obstacle, cell.pos)) BreakObstacle(obstacle, collect: true);
        if (obstacle.isPassElim) return true;
        if (cell.element is not { isBomb: true } bomb) return false;
        if (source.Has(ElimSource.ColorBomb)) return true;
        if (!source.Has(ElimSource.Match) || bomb.color != ElementColor.MagicMirror) return false;
        bomb.notElim = true;
        return true;
    }

    /// <summary>Hits a piece whatever lies over it.</summary>
    public void HitElement(CellModel cell, ElementModel element, ElimSource source, bool elimSilently = false, CellModel? jamSourceCell = null, SideElimData? origin = null)
    {
        if (element.isElimLocked) return;
        if (!CanEliminateElement(source, element, origin))
        {
            if (element.isUmbrella && !source.Has(ElimSource.Side)) currGridView?.GetElement(element)?.PlayAffectedAni();
        }
        else if (source.Has(ElimSource.Side) && element.type == ElementType.ColorCopier)
        {
            // Mushrooms have a colour that no jelly has.
            if (origin is { color: > ElementColor.None and <= ElementColor.MagicMirror }) AddCommand(new ConvertColorCopierCmd(cell, origin.color));
        }
        else if (_elimChecker.PassMultipleHit(source, element, cell.pos)) EliminateElement(cell, element, jamSourceCell, elimSilently, source, origin);
    }

    static bool CanBreakObstacle(ElimSource source, ObstacleModel obstacle) =>
        !obstacle.isInvincible
        && !(source.Has(ElimSource.Match) && !obstacle.isElimByMatchElimDown)
        && !(source.Has(ElimSource.Bomb | ElimSource.FireWork | ElimSource.Umbrella) && !obstacle.isElimByBomb)
        && !(source.Has(ElimSource.Side) && !obstacle.isSideElimByMatch);

    static bool CanEliminateElement(ElimSource source, ElementModel element, SideElimData? origin)
    {
        if (source.Has(ElimSource.FireWork) && element.isElimByFireWork) return true;
        if (source.Has(ElimSource.Bomb | ElimSource.FireWork | ElimSource.Umbrella) && !element.isElimByBomb) return false;
        if (!source.Has(ElimSource.Side)) return true;
        if (!element.isSideElimByMatch) return false;
        return element.type switch
        {
            ElementType.Umbrella => origin != null && element.umbrellaColorsToGet.Contains(origin.color),
            ElementType.Lock => origin?.color == element.color,
            _ => true,
        };
    }

    public void BreakObstacle(ObstacleModel obstacle, bool collect)
    {
        if (obstacle.isDead || _grid?.GetCellAt(obstacle.position) is not { } cell) return;
        cell.BreakObstacle();
        if (cell is { obstacle: null, element: null }) SetCellRecvDelayTime(cell, RecvDelay);
        if (cell.HasRoadNode && obstacle is { isDead: true, type: ObstacleType.Pretzel }) CheckFairy();
        AddCommand(new BreakObstacleCmd(obstacle, collect ? Collect(ItemType.Obstacle, (int)obstacle.type) : -1));
    }

    /// <summary>Ice under water stays.</summary>
    public void CrushAddition(AdditionModel addition, bool collect)
    {
        if (addition.isDead || _grid?.GetCellAt(addition.position) is not { } cell || addition.type == AdditionType.IceLayer && cell.isFill) return;
        cell.CrushAddition();
        if (cell.HasRoadNode && addition.isDead) CheckFairy();
        AddCommand(new CrushAdditionCmd(addition, collect ? Collect(ItemType.Addition, (int)addition.type) : -1));
    }

    /// <summary>Counts a thing if the level still needs it. The target that it counted for, or -1.</summary>
    public int Collect(ItemType type, int subType, ElementColor color = ElementColor.None) =>
        _level?.CheckThenGetRemainNumOfTarget(type, subType, color) > 0 ? _level.TryAddElimItemToTargets(type, subType, color) : -1;

    /// <summary>Whether the wall could be hit.</summary>
    public bool EliminateBorder(BorderModel? border)
    {
        if (border is not { IsSteady: false }) return false;
        border.Hp--;
        if (border.CanRemove) _grid?.RemoveBorder(border.key1, border.key2);
        AddCommand(new ElimBorderCmd(border));
        return true;
    }

    void EliminateElement(CellModel cell, ElementModel element, CellModel? jamSourceCell, bool elimSilently, ElimSource source, SideElimData? origin)
    {
        if (element.isDead) return;
        if (!element.notElim) element.Eliminate();
        LevelController.current.Alive()?.OnCollectElementForCarEvent(element, 0);

        var gone = element.isDead || element.isSquareBomb;
        var sides = new List<CellModel>();
        var additions = new List<AdditionModel>();
        var onRoad = LeaveCells(cell, element, jamSourceCell, source, gone, sides, additions);

        var target = CountsNow(element, gone) ? CollectElement(element) : -1;
        if (element.isBomb) round.isAnyBombExploded = true;
        if (!elimSilently && ElementCommands.Create(this, element, target, source, origin) is { } command) AddCommand(command);

        var byHand = source.Has(ElimSource.Lawnmower | ElimSource.Spoon);
        foreach (var addition in additions)
            if (addition.isElimOnUpDead && (element.isMatchElement || element.isBomb || byHand || element.isSideElimByMatch && addition.isElimBySideElimUp))
                CrushAddition(addition, collect: true);

        AddSideElims(element, sides, source);
        if (gone) TellDeath(element, onRoad);
    }

    /// <summary>Takes a dead piece out of all its cells, and notes what lies below and beside them. Whether one of them is part of a road.</summary>
    bool LeaveCells(CellModel hit, ElementModel element, CellModel? jamSourceCell, ElimSource source, bool gone, List<CellModel> sides, List<AdditionModel> additions)
    {
        var onRoad = false;
        var byHand = source.Has(ElimSource.Lawnmower | ElimSource.Spoon);
        var range = element.range;
        for (var row = range.minRow; row <= range.maxRow; row++)
            for (var col = range.minCol; col <= range.maxCol; col++)
            {
                if (_grid!.GetCellAt(row, col) is not { } cell || cell.element != element) continue;
                cell.OnEliminateElement();
                onRoad |= cell.HasRoadNode;
                if (cell.addition is { } addition && (byHand ? cell == hit : gone) && !additions.Contains(addition)) additions.Add(addition);
                if (gone && jamSourceCell is { hasJam: true } && element.isMatchElement && !cell.hasJam) SprawlJam(cell, 0);
                if (cell.HasMice) _miceHelper.MouseTouched(new(cell.collectionModel!, cell), source.Has(ElimSource.Spoon));
                if (!element.isMatchElement && !element.isColorBomb) continue;
                foreach (var side in SIDE_DIRECTIONS)
                    if (_grid.GetActiveCellByDirection(row, col, side) is { } neighbour && !range.Contains(neighbour.pos) && !sides.Contains(neighbour))
                        sides.Add(neighbour);
            }
        return onRoad;
    }

    /// <summary>Of most things every hit counts for the targets, of these only the last.</summary>
    public static bool CountsOnce(ElementType type) => type is ElementType.Button or ElementType.Alternater or ElementType.Umbrella or ElementType.Table
        or ElementType.CuckooClock or ElementType.Door or ElementType.Statue or ElementType.FireWork or ElementType.Lamp or ElementType.Telephone
        or ElementType.Lawnmower or ElementType.TrainCarriage;

    /// <summary>Whether this hit counts for the targets.</summary>
    static bool CountsNow(ElementModel element, bool gone)
    {
        if (element.type == ElementType.Stone) element.isSideElimByMatch = true;
        return element.type switch
        {
            ElementType.Lawnmower or ElementType.TrainCarriage => false,
            ElementType.Lamp or ElementType.Telephone => element.isDead,
            var type => gone || !CountsOnce(type),
        };
    }

    /// <summary>Counts a piece that goes without being hit; the lawnmower gets it as well.</summary>
    public void CountElement(ElementModel element)
    {
        CollectElement(element);
        AddCollectJellyForLawnmoverCmd(element);
    }

    /// <summary>Counts a piece for the level's targets. Which one it was, or -1.</summary>
    public int CollectElement(ElementModel element)
    {
        if (element.isMarkedJelly) CollectOriginal(element);
        var target = Collect(ItemType.Element, (int)element.type, element.color);
        if (target >= 0 && element.type is not (ElementType.Umbrella or ElementType.Lawnmower or ElementType.TrainCarriage))
            currGridView?.GetElement(element)?.ShowCollectAnim(target);
        return target;
    }

    /// <summary>A marked jelly is also a plain one of its colour.</summary>
    void CollectOriginal(ElementModel element)
    {
        var target = Collect(ItemType.Element, (int)ElementType.Jelly, element.color);
        if (target >= 0) (currGridView?.GetElement(element) as ElementMarkedJelly)?.ShowCollectAnimOriginal(target);
    }

    void AddSideElims(ElementModel element, List<CellModel> sides, ElimSource source)
    {
        if (sides.Count == 0) return;
        var origin = new SideElimData(element.color, element.position);
        var byMatch = source.Has(ElimSource.ColorBomb | ElimSource.Match);
        foreach (var side in sides)
            if ((byMatch ? side.isSideElimByMatch : side.isSideElimByPoint) && !_currCheckMatchCells.Contains(side)
                && (side.element is { allowMultiSideElim: true } || !IsNoted(side)))
                _sideElims.Add((side, origin));

        bool IsNoted(CellModel side)
        {
            foreach (var (cell, _) in _sideElims)
                if (cell == side) return true;
            return false;
        }
    }

    /// <summary>What the end of a piece does to the rest of the board.</summary>
    void TellDeath(ElementModel element, bool onRoad)
    {
        if (element.isBomb && PlayStep == LevelPlayStep.JammingTime)
            AddCommand(new FlyingCashCmd(LevelSetConfig.Current.GetBombReward((BombType)element.subType), element.row, element.col));
        else
            switch (element.type)
            {
                case ElementType.WaterPot:
                    _grid!.water.SetWaterOffset(-1);
                    break;
                case ElementType.CottonCandy:
                    round.isCottonEliminated = true;
                    currGridView?.UpdateCornerItemViews(element.range);
                    break;
                case ElementType.HoneyJar:
                    AddCommand(new SplashHoneyCmd(element));
                    break;
                case ElementType.Jelly or ElementType.MarkedJelly:
                    _comboElimCount++;
                    AddCollectJellyForLawnmoverCmd(element);
                    break;
                case ElementType.AntiqueBox:
                    _grid!.GetCellAt(element.position)?.ReleaseCollection();
                    break;
                case ElementType.Telephone:
                    _grid!.RemoveSilentTelephone(element);
                    break;
                case ElementType.Lawnmower:
                    AddCommand(new TriggerLawnmowerCmd(element));
                    break;
            }
        if (onRoad && element.type is ElementType.CottonCandy or ElementType.Waffle) CheckFairy();
    }

    /// <summary>Hits the neighbours that have been noted, and those that are noted meanwhile.</summary>
    public void StartSideEliminate()
    {
        ModelBinder.OnPropChanged(GenerateConditionElim.ON_START_SIDE_ELIM, _sideElims.ConvertAll(static s => s.cell));
        for (var i = 0; i < _sideElims.Count; i++)
        {
            var (cell, origin) = _sideElims[i];
            EliminateCell(cell, ElimSource.Side, origin: origin);
            SetCellRecvDelayTime(cell, RecvDelay);
        }
        _sideElims.Clear();
    }
}

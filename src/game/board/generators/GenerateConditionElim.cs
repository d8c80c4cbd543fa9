/*
 * A swap is followed through notifications: OnSwitchMatch gathers the elements it touched, and
 * OnSuccessfulSwitch decides from them whether the kind was destroyed. With continuesElimStop the
 * gathered elements are kept until the grid is stable, so that later side hits can still set the
 * flag. IsConditionMet then reads the flag and the limits for each piece asked for.
 */
using WqKit;

namespace Brisklume;

/// <summary>Gives a kind after every swap, unless that swap has destroyed some of it.</summary>
public sealed class GenerateConditionElim : IGenerateCondition
{
    public const string ON_SWITCH_MATCH = "OnSwitchMatch", ON_GRID_STABLE = "OnGridStable", ON_START_SIDE_ELIM = "OnStartSideEliminate";

    readonly ElimConfig _conf;
    readonly ItemGenerateCounter _counter;
    readonly ElementPrototypeHelper _prototypes;
    readonly LevelModel _level;
    readonly ElementPrototype _prototype;

    /// <summary>What the swap has matched, and what lay beside it.</summary>
    readonly HashSet<ElementModel> _affectedElements = [];
    /// <summary>
    /// Stays as it is until the next successful swap, so one loss stops the kind for the whole
    /// round.
    /// </summary>
    bool _eliminatedThisRound;

    public GenerateConditionElim(ElimConfig conf, ItemGenerateCounter counter, ElementPrototypeHelper prototypes, LevelModel level)
    {
        (_conf, _counter, _prototypes, _level, _prototype) = (conf, counter, prototypes, level, prototypes.GetSharedPrototype(conf.element));
        counter.RegisterCountsOnBoard(_prototype);
        ModelBinder.BindProp(ON_SWITCH_MATCH, OnSwitchMatch);
        ModelBinder.BindProp(ON_START_SIDE_ELIM, OnStartSideEliminate);
        ModelBinder.BindProp(ON_GRID_STABLE, OnGridStable);
        ModelBinder.BindProp(nameof(ModelPropKey.SuccessfulSwitch), OnSuccessfulSwitch);
    }

    void OnSwitchMatch(object? value)
    {
        foreach (var match in value as IEnumerable<MatchInfo> ?? [])
            foreach (var cell in match.matchCells)
            {
                // The set takes an element once, even if several matched cells border on it.
                Note(cell);
                foreach (var side in Engine.SIDE_DIRECTIONS) Note(_level.currGrid?.GetActiveCellByDirection(cell.row, cell.col, side));
            }
    }

    void OnStartSideEliminate(object? value)
    {
        if (!_conf.continuesElimStop) return;
        foreach (var cell in value as IEnumerable<CellModel> ?? []) Note(cell);
        // A hit that only lowers hp is enough here, while the swap itself counts only dead
        // elements. The |= keeps a loss that was found earlier.
        _eliminatedThisRound |= _affectedElements.Any(e => IsOfKind(e) && e.hp < e.lastHp);
    }

    void OnSuccessfulSwitch(object? _)
    {
        // A plain assignment, so the result of the previous swap is dropped. The set may be
        // cleared only after it has been read.
        _eliminatedThisRound = _affectedElements.Any(e => IsOfKind(e) && e.isDead);
        if (!_conf.continuesElimStop) _affectedElements.Clear();
    }

    void OnGridStable(object? _)
    {
        if (_conf.continuesElimStop) _affectedElements.Clear();
    }

    void Note(CellModel? cell)
    {
        if (cell?.element is { } element) _affectedElements.Add(element);
    }

    bool IsOfKind(ElementModel element) => _prototype.ShallowMatches(element.type, element.color, element.subType);

    public bool Setup(bool startDone, bool swapDone) => swapDone;
    public int GetPriority() => ItemGenerator.CON_ITEM_ELIM;

    /// <summary>What is about to come counts as on the board.</summary>
    public bool IsConditionMet()
    {
        // The flag and the three limits are checked before anything is counted, so a refusal
        // leaves the counter unchanged.
        if (_eliminatedThisRound || Limit.Reached(_counter.InRound(_prototype), _conf.maxGenePerRound)
            || Limit.Reached(_counter.InLevel(_prototype), _conf.maxGeneTotal) || Limit.Reached(_counter.OnBoard(_prototype), _conf.maxOnBoard)) return false;
        // Asking changes the count, so ask once for each piece: with maxOnBoard 3 and 2 on the
        // board, the first call says yes and the second no.
        _counter.AddOnBoard(_prototype);
        return true;
    }

    public ElementPrototype? GenerateElementPrototype(GridPosition cell) => _prototypes.AnyVariant(_prototype);

    public void Release()
    {
        ModelBinder.UnbindProp(ON_SWITCH_MATCH, OnSwitchMatch);
        ModelBinder.UnbindProp(ON_START_SIDE_ELIM, OnStartSideEliminate);
        ModelBinder.UnbindProp(ON_GRID_STABLE, OnGridStable);
        ModelBinder.UnbindProp(nameof(ModelPropKey.SuccessfulSwitch), OnSuccessfulSwitch);
    }
}

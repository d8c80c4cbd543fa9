/*
 * Every call for a piece rebuilds the candidates from the weights: kinds that have reached a limit
 * or lack their partner on the board are left out, some weights are lowered, and one random number
 * picks among the rest. The constructor turns the configured limits into tables by prototype, and
 * the shared ItemGenerateCounter holds the counts they are compared with. During play two
 * notifications fill _activeRate, which scales weights from then on. Release has to undo both
 * bindings, or the handlers would go on running after the level.
 */
using WqKit;

namespace Brisklume;

/// <summary>Draws a piece by weight, within the limits of its kind.</summary>
public sealed class GenerateConditionDefault : IGenerateCondition
{
    /// <summary>
    /// A kind without an entry is not limited. Only in _maxTotal can an entry be 0, and it then
    /// keeps the kind from being drawn at all, because a count of 0 already reaches it.
    /// </summary>
    readonly Dictionary<ElementPrototype, int> _maxOnBoard = [], _maxPerRound = [], _maxTotal = [];

    /// <summary>What is left of a weight once a target is complete; and what counts already.</summary>
    readonly Dictionary<ElementPrototype, float> _reductionRate = [], _activeRate = [];

    /// <summary>
    /// One limiter for each cell, so a run of one colour at one cell doesn't make that colour rare
    /// at the others.
    /// </summary>
    readonly Dictionary<GridPosition, ContinuedDropLimiter> _colorLimiter = [];
    readonly List<(ElementPrototype prototype, int weight)> _candidates = [];
    readonly IReadOnlyList<(ElementPrototype prototype, int weight)> _weights;
    readonly ItemGenerateCounter _counter;
    readonly MultiDropMode? _multiDropMode;
    readonly ElementPrototypeHelper _prototypes;

    public GenerateConditionDefault(List<DropLimitConfig> limits, IReadOnlyList<(ElementPrototype, int)> weights, ItemGenerateCounter counter,
        MultiDropMode? multiDropMode, ElementPrototypeHelper prototypes, LevelModel level)
    {
        (_weights, _counter, _multiDropMode, _prototypes) = (weights, counter, multiDropMode, prototypes);
        // The limits have to be set before the next loop, which reads _maxTotal to tell which
        // jelly colours are endless.
        foreach (var limit in limits) SetLimit(limit, prototypes.GetSharedPrototype(limit.element), level);
        foreach (var (prototype, weight) in _weights)
            if (weight > 0 && prototype is { Type: ElementType.Jelly or ElementType.MarkedJelly, Color: >= ElementColor.Red and <= ElementColor.MagicMirror }
                && _maxTotal.GetValueOrDefault(prototype, ItemGeneratorManager.MAX_COUNT) >= ItemGeneratorManager.MAX_COUNT)
                countUnlimitedJelly.Add(prototype.Color);
        ModelBinder.BindProp(nameof(ModelPropKey.LevelTargetSatisfied), OnLevelTargetSatisfied);
        EventManager.RegisterEvent(LevelModel.MOVES_LESSTHAN_CLOCK, HandleMovesLessThanClockCount);
    }

    /// <summary>Jelly colours that it gives without end.</summary>
    public HashSet<ElementColor> countUnlimitedJelly { get; } = [];

    /// <summary>Of two limits for one kind the first counts.</summary>
    void SetLimit(DropLimitConfig limit, ElementPrototype prototype, LevelModel level)
    {
        if (limit.maxLimit > 0)
        {
            // Registering starts the count at 0; the real number is there only after the counter's
            // next Setup has walked the board.
            _maxOnBoard.TryAdd(prototype, limit.maxLimit);
            _counter.RegisterCountsOnBoard(prototype);
        }
        if (limit.maxSpawnPerRound > 0) _maxPerRound.TryAdd(prototype, limit.maxSpawnPerRound);
        if (limit.maxSpawnTotal >= 0) _maxTotal.TryAdd(prototype, NotMoreThanWanted(prototype, limit.maxSpawnTotal, level));
        if (limit.reductionRate != 100) _reductionRate.TryAdd(prototype, limit.reductionRate * 0.01f);
    }

    /// <summary>Music notes that no target asks for would lie about for ever.</summary>
    static int NotMoreThanWanted(ElementPrototype prototype, int total, LevelModel level)
    {
        // With a total of 20 and a target of 12 the limit becomes 12; a total of 10 stays as it
        // is. The error is logged only if the total was below MAX_COUNT, so a limit left out is
        // lowered silently.
        if (prototype.Type != ElementType.MusicNote) return total;
        var target = level.targets.Find(t => t is { type: ItemType.Element, subType: (int)ElementType.MusicNote } && t.numReq < total);
        if (target == null) return total;
        if (total < ItemGeneratorManager.MAX_COUNT) WqDebug.LogError("wrong music note config!!!" + total);
        return target.numReq;
    }

    public bool Setup(bool startDone, bool swapDone) => true;
    public bool IsConditionMet() => true;
    public int GetPriority() => ItemGenerator.CON_DEFAULT;

    public ElementPrototype? GenerateElementPrototype(GridPosition cell)
    {
        if (_weights.Count == 0) return null;
        // A piece repeated by the multi-drop mode returns before the candidates are built, so it
        // skips the checks below and isn't added to the colour count of the cell.
        if (_multiDropMode?.TryGetElementPrototype(this) is { } again) return again;
        if (!_colorLimiter.TryGetValue(cell, out var limiter)) _colorLimiter[cell] = limiter = new();

        _candidates.Clear();
        foreach (var (kind, weight) in _weights)
        {
            // A general key is replaced by a concrete variant before the limits are checked.
            // CountEP counts a piece for its general kinds too, so both the variant and its
            // CountedEp must be below their limits.
            var prototype = kind is { Type: ElementType.Key, IsNotSpawnable: true } ? _prototypes.AnyVariant(kind) : kind;
            if (prototype == null || _counter.LacksPartner(prototype) || ReachGenerateLimit(prototype)
                || prototype.CountedEp is { } general && ReachGenerateLimit(general)) continue;
            var actual = GetActualWeight(prototype, weight);
            // A colour that came too often is rare for a while. What doesn't come at all still doesn't.
            _candidates.Add((prototype, limiter.ReachLimit(prototype.Color) ? Math.Min(actual, 1) : actual));
        }
        if (Draw() is not { } drawn) return null;
        _multiDropMode?.RegisterElementPrototype(this, drawn);
        limiter.CountColor(drawn.Color);
        return drawn;
    }

    ElementPrototype? Draw()
    {
        var total = 0;
        foreach (var (_, weight) in _candidates) total += weight;
        if (total == 0) return null;
        var r = Rng.Range(0, total);
        // Weights 3, 0 and 5 give r from 0 to 7. An r of 3 fails the first, becomes 0, fails the
        // weight of 0, and takes the third, so a weight of 0 is never drawn.
        foreach (var (prototype, weight) in _candidates)
        {
            if (r < weight) return prototype;
            r -= weight;
        }
        return null;
    }

    bool ReachGenerateLimit(ElementPrototype prototype) =>
        _maxPerRound.TryGetValue(prototype, out var perRound) && _counter.InRound(prototype) >= perRound
        || _maxTotal.TryGetValue(prototype, out var total) && _counter.InLevel(prototype) >= total
        || _maxOnBoard.TryGetValue(prototype, out var onBoard) && _counter.OnBoard(prototype) >= onBoard;

    int GetActualWeight(ElementPrototype prototype, int weight)
    {
        if (_activeRate.Count == 0) return weight;
        // The rate of the kind itself goes before that of its general kind. The cast cuts off the
        // fraction: weight 5 at 0.5 gives 2, and weight 3 at 0.3 gives 0, which stops the kind.
        if (_activeRate.TryGetValue(prototype, out var rate) || prototype.CountedEp != null && _activeRate.TryGetValue(prototype.CountedEp, out rate)) return (int)(rate * weight);
        return weight;
    }

    /// <summary>What has been collected comes less often.</summary>
    void OnLevelTargetSatisfied(object? value)
    {
        if (value is not TargetModel { type: ItemType.Element } target) return;
        foreach (var (prototype, rate) in _reductionRate)
            if (TargetMatch(prototype, target)) _activeRate.TryAdd(prototype, rate);
    }

    /// <summary>
    /// A music note target matches notes of every colour; other targets go by colour as well.
    /// </summary>
    static bool TargetMatch(ElementPrototype prototype, TargetModel target) =>
        target.subType == (int)ElementType.MusicNote ? prototype.Type == ElementType.MusicNote : prototype.ShallowMatches((ElementType)target.subType, target.color, 0);

    /// <summary>A clock that comes now could not run out any more.</summary>
    void HandleMovesLessThanClockCount()
    {
        // Assigning replaces a reduction that is already active, and the TryAdd in
        // OnLevelTargetSatisfied can't lift the 0 afterwards.
        foreach (var (prototype, _) in _weights)
            if (prototype.Type == ElementType.Clock) _activeRate[prototype] = 0;
    }

    public void Release()
    {
        ModelBinder.UnbindProp(nameof(ModelPropKey.LevelTargetSatisfied), OnLevelTargetSatisfied);
        EventManager.UnregisterEvent(LevelModel.MOVES_LESSTHAN_CLOCK, HandleMovesLessThanClockCount);
    }
}

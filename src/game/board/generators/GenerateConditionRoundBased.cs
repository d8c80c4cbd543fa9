/*
 * Each successful swap lowers _count, and BeginIfDue turns a finished countdown into a round that
 * spawns and draws the next interval. The constructor calls it too, so a countdown of 0 is due
 * before any swap.
 */
using WqKit;

namespace Brisklume;

/// <summary>Gives a kind in every so many rounds. Swaps are counted down until the next one.</summary>
public sealed class GenerateConditionRoundBased : IGenerateCondition
{
    readonly RoundConfig _conf;
    readonly ItemGenerateCounter _counter;
    readonly ElementPrototypeHelper _prototypes;
    readonly ElementPrototype _prototype;
    bool _willSpawnThisRound;
    int _count;

    public GenerateConditionRoundBased(RoundConfig conf, ItemGenerateCounter counter, ElementPrototypeHelper prototypes)
    {
        (_conf, _counter, _prototypes, _prototype) = (conf, counter, prototypes, prototypes.GetSharedPrototype(conf.element));
        _count = conf.initCountDown.Length == 0 ? 0 : conf.initCountDown[Rng.Range(0, conf.initCountDown.Length)];
        ModelBinder.BindProp(nameof(ModelPropKey.SuccessfulSwitch), OnSuccessfulSwitch);
        BeginIfDue();
    }

    void BeginIfDue()
    {
        _willSpawnThisRound = _count <= 0;
        // The next countdown starts in the round that spawns: if 3 is drawn, the third swap from
        // here is due again.
        if (_willSpawnThisRound) _count = Interval.Draw(_conf.minInterval, _conf.maxInterval);
    }

    void OnSuccessfulSwitch(object? _)
    {
        _count--;
        BeginIfDue();
    }

    /// <summary>
    /// Once play has begun, rounds without a swap are left out, as the flag still stands from the
    /// last one.
    /// </summary>
    public bool Setup(bool startDone, bool swapDone) => !startDone || swapDone;
    public bool IsConditionMet() => _willSpawnThisRound;
    public int GetPriority() => ItemGenerator.CON_ROUND_BASED;

    /// <summary>
    /// The limits are checked here, so a due rule that is used up gives null.
    /// </summary>
    public ElementPrototype? GenerateElementPrototype(GridPosition cell) =>
        Limit.Reached(_counter.InRound(_prototype), _conf.maxGenePerRound) || Limit.Reached(_counter.InLevel(_prototype), _conf.maxGeneTotal) || _counter.LacksPartner(_prototype)
            ? null : _prototypes.AnyVariant(_prototype);

    public void Release() => ModelBinder.UnbindProp(nameof(ModelPropKey.SuccessfulSwitch), OnSuccessfulSwitch);
}

static class Limit
{
    /// <summary>A limit of 0 is none.</summary>
    public static bool Reached(int count, int limit) => limit > 0 && count >= limit;
}

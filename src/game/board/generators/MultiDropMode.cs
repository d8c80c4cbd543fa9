using WqKit;

namespace Brisklume;

/// <summary>In some rounds a generator gives each jelly twice. Swaps are counted down until the next one.</summary>
public sealed class MultiDropMode
{
    readonly MultiDropModeConfig _conf;

    /// <summary>By condition, how many it has given in this round, and the jelly to repeat.</summary>
    readonly Dictionary<IGenerateCondition, (int count, ElementPrototype? jelly)> _spawns = [];
    bool _activeThisRound;
    int _count;

    public MultiDropMode(MultiDropModeConfig conf)
    {
        _conf = conf;
        _count = conf.initCountDown.Length == 0 ? 0 : conf.initCountDown[Rng.Range(0, conf.initCountDown.Length)];
        ModelBinder.BindProp(nameof(ModelPropKey.SuccessfulSwitch), OnSuccessfulSwitch);
        BeginIfDue();
    }

    void BeginIfDue()
    {
        if (_count > 0) return;
        _activeThisRound = true;
        _spawns.Clear();
        _count = Interval.Draw(_conf.minInterval, _conf.maxInterval);
    }

    void OnSuccessfulSwitch(object? _)
    {
        _count--;
        _activeThisRound = false;
        BeginIfDue();
    }

    /// <summary>The second of a pair.</summary>
    public ElementPrototype? TryGetElementPrototype(IGenerateCondition condition)
    {
        if (!_activeThisRound || !_spawns.TryGetValue(condition, out var spawn) || spawn.count % 2 == 0) return null;
        Count(condition, spawn.jelly);
        return spawn.jelly;
    }

    /// <summary>The first of a pair, if it is a jelly.</summary>
    public void RegisterElementPrototype(IGenerateCondition condition, ElementPrototype prototype)
    {
        if (_activeThisRound && prototype.Type == ElementType.Jelly) Count(condition, prototype);
    }

    /// <summary>One that has given too many ends it for all.</summary>
    void Count(IGenerateCondition condition, ElementPrototype? jelly)
    {
        var count = _spawns.GetValueOrDefault(condition).count + 1;
        _spawns[condition] = (count, jelly);
        if (count > _conf.maxSpawnPerRound) _activeThisRound = false;
    }

    public void Release() => ModelBinder.UnbindProp(nameof(ModelPropKey.SuccessfulSwitch), OnSuccessfulSwitch);

    public override string ToString() =>
        $"initCount:{string.Join(',', _conf.initCountDown)} minInterval:{_conf.minInterval} maxInterval:{_conf.maxInterval} maxDropPerRound:{_conf.maxSpawnPerRound} countDown:{_count}";
}

static class Interval
{
    /// <summary>A number between both, they included. Without either it is never again.</summary>
    public static int Draw(int min, int max) => min == 0 && max == 0 ? ItemGeneratorManager.MAX_COUNT : Rng.Range(min, max + 1);
}

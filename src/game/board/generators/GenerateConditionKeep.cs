/*
 * Setup finds the target and resets the spacing, so it has to run before IsConditionMet. That
 * method weighs what the target still lacks against the moves left, and GenerateElementPrototype
 * pushes the spacing on after each piece.
 */
using WqKit;

namespace Brisklume;

/// <summary>Keeps a kind that the level asks for on the board: always a few, and more when the player falls behind.</summary>
public sealed class GenerateConditionKeep : IGenerateCondition
{
    readonly KeepConfig _conf;
    readonly ItemGenerateCounter _counter;
    readonly ElementPrototypeHelper _prototypes;
    readonly LevelModel _level;
    readonly ElementPrototype _prototype;
    readonly int _expectedMoves;
    TargetModel? _target;

    /// <summary>How many pieces must have come in this round before the next of them.</summary>
    int _spawnFlagCounter;

    public GenerateConditionKeep(KeepConfig conf, ItemGenerateCounter counter, ElementPrototypeHelper prototypes, LevelModel level)
    {
        (_conf, _counter, _prototypes, _level) = (conf, counter, prototypes, level);
        _prototype = prototypes.GetSharedPrototype(conf.element);
        _expectedMoves = conf.expectedMoves.Length == 0 ? 0 : conf.expectedMoves[Rng.Range(0, conf.expectedMoves.Length)];
    }

    public bool Setup(bool startDone, bool swapDone)
    {
        _target ??= _level.targets.Find(t => t.type == ItemType.Element && t.subType == (int)_prototype.Type);
        if (_target == null) WqDebug.LogError("Cant find model to bind!!");
        _spawnFlagCounter = _conf.startSpawn;
        return true;
    }

    public int GetPriority() => ItemGenerator.CON_ITEM_KEEP;

    public bool IsConditionMet()
    {
        var there = _counter.OnBoard(_prototype.CountedEp ?? _prototype);
        var need = (_target?.GetRemainNum() ?? 0) - there;
        // Without a target need can't be above 0, so _target is not null further down.
        if (need <= 0) return false;
        // Comes before the spacing and maxOnBoard, so neither delays the minimum.
        if (there < _conf.minOnBoard) return true;
        if (Limit.Reached(there, _conf.maxOnBoard) || _counter.SpawnTotalThisRound < _spawnFlagCounter) return false;
        var moves = _level.originalMoves - _expectedMoves;
        // With numReq 20, 30 original moves, 5 expected and 15 left, the pace is 20 * 10 / 25 = 8,
        // so a need of 9 gives a piece and 8 doesn't.
        return need > (moves == 0 ? 0 : _target!.numReq * (_level.moves - _expectedMoves) / moves);
    }

    public ElementPrototype? GenerateElementPrototype(GridPosition cell)
    {
        _spawnFlagCounter = _counter.SpawnTotalThisRound + _conf.startSpawn;
        return _prototypes.AnyVariant(_prototype);
    }
}

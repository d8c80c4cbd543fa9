/*
 * Walks the list by index; IsConditionMet must hold before each GenerateElementPrototype, since an
 * empty queue would throw.
 */
namespace Brisklume;

/// <summary>Gives pieces in a fixed order, so many times over.</summary>
public sealed class GenerateConditionItemQueue(PresetQueueConfig conf, ElementPrototypeHelper prototypes) : IGenerateCondition
{
    readonly List<ElementPrototype> _queue = conf.elements.ConvertAll(prototypes.GetSharedPrototype);
    int _cycles = conf.cycleTimes, _index;

    public bool Setup(bool startDone, bool swapDone) => true;
    public bool IsConditionMet() => _cycles > 0 && _queue.Count > 0;
    public int GetPriority() => ItemGenerator.CON_ITEM_QUEUE;

    public ElementPrototype? GenerateElementPrototype(GridPosition cell)
    {
        var next = _queue[_index++];
        // With 3 pieces and cycleTimes 2, the third resets _index and leaves 1 cycle; the sixth
        // leaves 0, which ends the rule.
        if (_index == _queue.Count) (_index, _cycles) = (0, _cycles - 1);
        return prototypes.AnyVariant(next);
    }
}

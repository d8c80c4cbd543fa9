/*
 * Picks the next piece for a cell by asking its conditions, highest priority first, and taking the
 * first piece offered. Setup stores which conditions take part, and GenerateElementPrototype skips
 * the others, so it gives null until Setup has run. Release reaches all conditions, active or not.
 */
namespace Brisklume;

/// <summary>Makes the pieces of the cells that have its number: its conditions are asked in order.</summary>
public sealed class ItemGenerator
{
    public const int CON_RED_CARPET_ROLLS = 600, CON_ITEM_QUEUE = 500, CON_ITEM_KEEP = 450, CON_ROUND_BASED = 400, CON_ITEM_ELIM = 300, CON_DEFAULT = 100;

    readonly (IGenerateCondition condition, bool active)[] _conditions;

    public ItemGenerator(IEnumerable<IGenerateCondition> conditions, int id)
    {
        ID = id;
        _conditions = [.. conditions.OrderByDescending(static c => c.GetPriority()).Select(static c => (c, false))];
    }

    public int ID { get; }
    public GenerateConditionDefault? conditionDefault => _conditions.Select(static c => c.condition).OfType<GenerateConditionDefault>().FirstOrDefault();
    public bool HasKeepGenerateCondition() => _conditions.Any(static c => c.condition is GenerateConditionKeep);

    /// <summary>Before the first round nothing comes.</summary>
    public void Setup(bool swapDone, bool startDone)
    {
        // Written through the index, since a tuple taken by foreach is only a copy. startDone goes
        // first here; both are bool, so the compiler wouldn't notice a swap.
        for (var i = 0; i < _conditions.Length; i++) _conditions[i].active = _conditions[i].condition.Setup(startDone, swapDone);
    }

    public ElementPrototype? GenerateElementPrototype(GridPosition cell)
    {
        // A condition that is met but has no piece to give passes the turn to the next.
        foreach (var (condition, active) in _conditions)
            if (active && condition.IsConditionMet() && condition.GenerateElementPrototype(cell) is { } prototype) return prototype;
        return null;
    }

    public void Release()
    {
        foreach (var (condition, _) in _conditions) condition.Release();
    }
}

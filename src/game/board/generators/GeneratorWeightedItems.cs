namespace Brisklume;

public static class GeneratorWeightedItems
{
    public const int USE_SELF_MODE = 0, OVERRIDE_MODE = 1;

    /// <summary>What a generator draws from: the weights of the level, its own, or its own before those of the level.</summary>
    public static IReadOnlyList<(ElementPrototype prototype, int weight)> Combine(
        GeneratorWeightedItemsConfig? own, IReadOnlyList<(ElementPrototype prototype, int weight)> level, ElementPrototypeHelper prototypes)
    {
        if (own == null) return level;
        var weights = own.weights.ConvertAll(w => (prototypes.GetSharedPrototype(w.element), w.weight));
        return own.mode switch
        {
            USE_SELF_MODE => weights,
            OVERRIDE_MODE => [.. weights, .. level.Where(l => !weights.Exists(w => w.Item1.ShallowMatches(l.prototype.Type, l.prototype.Color, l.prototype.SubType)))],
            _ => [],
        };
    }
}

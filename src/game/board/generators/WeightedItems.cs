using System.Runtime.InteropServices;

namespace Brisklume;

/// <summary>What new pieces a level has, and how often each comes: the weights that its generators share.</summary>
public sealed class WeightedItems
{
    public readonly List<(ElementPrototype prototype, int weight)> elemWeights = [];

    readonly List<ElementColor> _sharedColors = [];

    /// <summary>The colours that come at all, for fish, keys and the like as well. Firework pillows are none.</summary>
    public IReadOnlyList<ElementColor> SharedColors => _sharedColors;

    public void InitElemWeights(IReadOnlyList<(ElementConfig element, int weight)> weights, ElementPrototypeHelper prototypes)
    {
        foreach (var (element, weight) in weights)
        {
            var prototype = prototypes.GetSharedPrototype(element);
            elemWeights.Add((prototype, weight));
            if (weight > 0 && prototype.Color is not (ElementColor.None or ElementColor.MagicMirror) && !_sharedColors.Contains(prototype.Color)) _sharedColors.Add(prototype.Color);
        }
    }

    /// <summary>Jellies of each colour, marked ones included.</summary>
    public Dictionary<ElementColor, int> GetJellyColorWeights()
    {
        var sums = new Dictionary<ElementColor, int>();
        foreach (var (prototype, weight) in elemWeights)
            if (prototype.Type is ElementType.Jelly or ElementType.MarkedJelly)
                CollectionsMarshal.GetValueRefOrAddDefault(sums, prototype.Color, out _) += weight;
        return sums;
    }

    /// <summary>The same, with what the marked ones have of it.</summary>
    public Dictionary<ElementColor, ElementColorPairWeight> GetJellyColorWeightsWithMarkedJelly()
    {
        var pairs = GetJellyColorWeights().ToDictionary(w => w.Key, w => new ElementColorPairWeight { normalAndMarkedColorWeight = w.Value });
        foreach (var (prototype, weight) in elemWeights)
            if (prototype.Type == ElementType.MarkedJelly) pairs[prototype.Color].markedColorWeight += weight;
        return pairs;
    }
}

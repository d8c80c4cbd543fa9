using WqKit;

namespace Brisklume;

/// <summary>What new pieces a level has, and how often each comes.</summary>
public sealed class WeightedItemsConfig
{
    const int DefaultWeight = 1000;

    /// <summary>Two equal elements are two entries.</summary>
    public readonly List<(ElementConfig element, int weight)> weights = [];

    /// <summary>A level that says nothing has jellies of six colours.</summary>
    public WeightedItemsConfig(WqJSONObject? json)
    {
        if (json == null)
            foreach (var color in (ReadOnlySpan<ElementColor>)
                     [ElementColor.Blue, ElementColor.Green, ElementColor.Yellow, ElementColor.Red, ElementColor.Brown, ElementColor.Purple])
                weights.Add((Jelly(color), DefaultWeight));
        else
            foreach (var item in json.list!) weights.Add((new(item!["element"]!), item["weight"]!.i));
    }

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateList();
        foreach (var (element, weight) in weights)
        {
            if (weight < 1) continue;
            var item = WqJSONObject.CreateDict();
            item.Add("element", element.GetJsonData());
            item.Add("weight", weight);
            json.Add(item);
        }
        return json;
    }

    /// <summary>Takes over the weights of older levels, one for each colour from red on.</summary>
    public void CreateWeightedItemsConfigByOldConfig(IReadOnlyList<int>? colorWeights)
    {
        if (colorWeights == null) return;
        weights.Clear();
        for (var i = 0; i < colorWeights.Count; i++) weights.Add((Jelly((ElementColor)(i + 1)), colorWeights[i]));
    }

    /// <summary>Takes the last one away, if there is any.</summary>
    public bool Remove()
    {
        if (weights.Count == 0) return false;
        weights.RemoveAt(weights.Count - 1);
        return true;
    }

    static ElementConfig Jelly(ElementColor color) => new(ElementType.Jelly, color, hp: 1, subType: 0);
}

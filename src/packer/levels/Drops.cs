using System.Text.Json.Nodes;
using Brisklume;

namespace Packer;

/// <summary>What falls in on a board: jellies of the level's colours and, beside them, what it lists as "drops".</summary>
static class Drops
{
    const int JellyWeight = 1000;

    /// <summary>One kind of generator, which serves all columns.</summary>
    public static JsonObject Read(int[] colors, Node? drops)
    {
        var (weights, limits) = (new JsonArray(), new JsonArray());
        foreach (var color in colors) Add(new(ItemType.Element, (int)ElementType.Jelly, color), JellyWeight);
        foreach (var (_, key, value) in drops?.Members ?? [])
        {
            var thing = Thing.Read(key);
            if (thing.Kind != ItemType.Element) throw key.Error($"Only pieces fall in; '{key.Text}' is none.");
            value.Allow("weight", "onBoard", "total");
            var weight = (value["weight"] ?? throw key.Error($"'{key.Text}' needs a 'weight'; each colour of jellies has {JellyWeight}.")).Int();

            // Birds and the like come in the colours of the jellies. Keys choose theirs themselves.
            if (thing.Type != (int)ElementType.Key && new ElementPrototype((ElementType)thing.Type, (ElementColor)thing.Color, 0, 1).IsNotSpawnable)
                foreach (var color in colors) Add(thing with { Color = color }, Math.Max(1, weight / colors.Length));
            else Add(thing, weight);

            var limit = new JsonObject { ["element"] = ToElement(thing) };
            if (value["onBoard"] is { } onBoard) limit["maxLimit"] = onBoard.Int();
            if (value["total"] is { } total) limit["maxSpawnTotal"] = total.Int();
            if (limit.Count > 1) limits.Add(limit);
        }
        return new()
        {
            ["UseNewMethod"] = true,
            ["itemGenerators"] = new JsonArray(new JsonObject { ["generatorID"] = Board.Generator, ["geneConditionDefault"] = limits }),
            ["weightedItems"] = weights,
        };

        void Add(Thing thing, int weight) => weights.Add(new JsonObject { ["element"] = ToElement(thing), ["weight"] = weight });
    }

    static JsonObject ToElement(Thing thing)
    {
        var element = new JsonObject { ["type"] = thing.Type };
        if (thing.Color != 0) element["color"] = thing.Color;
        return element;
    }
}

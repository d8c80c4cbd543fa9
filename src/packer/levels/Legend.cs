using System.Text.Json.Nodes;
using Brisklume;

namespace Packer;

/// <summary>What the symbols of a board stand for. Some are known from the start; a level adds its own.</summary>
sealed class Legend
{
    public const char Hole = '-';

    readonly Dictionary<char, JsonObject> _cells = new()
    {
        ['.'] = Jelly(ElementColor.None), // The game chooses the colour, so that nothing matches at the start.
        ['r'] = Jelly(ElementColor.Red), ['b'] = Jelly(ElementColor.Blue), ['g'] = Jelly(ElementColor.Green), ['y'] = Jelly(ElementColor.Yellow),
        ['p'] = Jelly(ElementColor.Purple), ['n'] = Jelly(ElementColor.Brown), ['k'] = Jelly(ElementColor.Pink),
    };

    public Legend(Node? own)
    {
        foreach (var member in own?.Members ?? [])
        {
            if (member.Name is not [not (Hole or ' ')]) throw member.Key.Error($"A symbol is a single letter or sign, and none of a blank and '{Hole}'.");
            _cells[member.Name[0]] = ReadCell(member.Value);
        }
    }

    /// <summary>A new cell for each use; none for a hole.</summary>
    public JsonObject? NewCell(char symbol, Func<string, ContentException> error) => symbol == Hole ? null
        : _cells.TryGetValue(symbol, out var cell) ? (JsonObject)cell.DeepClone() : throw error($"'{symbol}' isn't in the legend.");

    static JsonObject Jelly(ElementColor color)
    {
        var element = new JsonObject { ["type"] = (int)ElementType.Jelly };
        if (color != ElementColor.None) element["color"] = (int)color;
        return new() { ["element"] = element };
    }

    /// <summary>The members of a cell as the game has them, but names may stand for numbers.</summary>
    static JsonObject ReadCell(Node node)
    {
        if (!node.IsMap) throw node.Error("A cell has members, such as 'element: Jelly'.");
        var cell = new JsonObject();
        foreach (var (name, _, value) in node.Members)
            cell[name] = name == "dyeRug" ? Thing.ReadColor(value) : LayerNames.Layers.TryGetValue(name, out var layer) ? ReadLayer(value, layer) : Json.ToJson(value);
        return cell;
    }

    static JsonObject ReadLayer(Node node, (ItemType Kind, Type Names) layer)
    {
        var made = new JsonObject();
        if (!node.IsMap)
        {
            var thing = Thing.Read(node);
            if (thing.Kind != layer.Kind) throw node.Error($"'{node.Text}' belongs to another layer: {thing.Kind}.");
            made["type"] = thing.Type;
            if (thing.Color != 0) made["color"] = thing.Color;
            return made;
        }
        foreach (var (name, _, value) in node.Members)
            made[name] = name switch
            {
                "type" => Thing.ReadName(value, layer.Names, value.String()),
                "color" or "targetColor" => Thing.ReadColor(value),
                "subType" => Thing.ReadName(value, typeof(BombType), value.String()),
                _ => Json.ToJson(value),
            };
        if (made["type"] == null) throw node.Error("It has no 'type'.");
        return made;
    }
}

using WqKit;

namespace Brisklume;

/// <summary>What a level asks for, as configured. Without a number it is counted on the boards when the level starts.</summary>
public sealed record TargetConfig(ItemType type, int subType, int num, ElementColor color)
{
    /// <summary>Its number counts blows, as some of these things take several.</summary>
    public bool blows { get; init; }

    /// <summary>Reads both forms in which levels write a target. One that names nothing has no type.</summary>
    public static TargetConfig Parse(WqJSONObject json)
    {
        if (json.TryGet("type", out var type))
            return new((ItemType)type.i, json.GetInt("subType", 0), json.GetInt("num", 0), (ElementColor)json.GetInt("color", 0)) { blows = json.GetBool("blows", false) };

        var num = json.GetInt("weight", 0);
        if (Member("element") is { } element)
            return element.GetBool("bubble", false)
                ? new(ItemType.Obstacle, (int)ObstacleType.Bubble, num, ElementColor.None)
                : new(ItemType.Element, element.GetInt("type", 0), num, (ElementColor)element.GetInt("color", 0));
        foreach (var (name, kind) in Others)
            if (Member(name) is { } item) return new(kind, item.GetInt("type", 0), num, ElementColor.None);
        return new(Member("Jam") != null ? ItemType.Jam : ItemType.None, 0, num, ElementColor.None);

        WqJSONObject? Member(string name) => json.TryGet(name, out var value) ? value : null;
    }

    static readonly (string, ItemType)[] Others = [("addition", ItemType.Addition), ("obstacle", ItemType.Obstacle), ("collection", ItemType.Collection)];

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("type", (int)type);
        json.Add("subType", subType);
        json.Add("color", (int)color);
        if (num > 0) json.Add("num", num);
        if (blows) json.Add("blows", true);
        return json;
    }

    /// <summary>The name of its icon.</summary>
    public string GetResourceURL() => type switch
    {
        ItemType.Collection => (CollectionType)subType switch { CollectionType.Mice => "Mice", CollectionType.Antique => "Antique", CollectionType.ToyDuck => "ToyDuck", _ => "Toy" },
        ItemType.Addition => $"{(AdditionType)subType}",
        ItemType.Obstacle => $"{(ObstacleType)subType}",
        ItemType.Jam => "Jam",
        ItemType.Element => (ElementType)subType switch
        {
            ElementType.Jelly => $"brick{(int)color}",
            ElementType.CupCake => "Cake",
            ElementType.MarkedJelly => "brick_marked",
            ElementType.Gift => $"Gift_{(int)color}",
            ElementType.FlyMob => $"FlyMob{(int)color}",
            var other => $"{other}",
        },
        _ => "",
    };
}

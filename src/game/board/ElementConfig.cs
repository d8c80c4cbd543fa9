/*
 * Holds what a level says about one piece or blocker, and turns it to and from JSON.
 * UpdateDateByJson fills the fields, with a default for whatever but the type is absent;
 * GetJsonData writes type and colour always and the rest only under conditions. The hits a piece
 * starts with follow from its type and subtype through HpOf, which the reader and the bomb
 * constructor share.
 */
using WqKit;

namespace Brisklume;

/// <summary>A piece or blocker, as a level has it.</summary>
public sealed class ElementConfig
{
    public ElementType type;
    public int subType;
    public ElementColor color;
    public int hp = 1, rowSpan = 1, colSpan = 1;
    public ElementColor targetColor;
    public int targetNum, colorGroupId;
    public Direction direction;

    public ElementConfig() { }

    public ElementConfig(ElementType type, ElementColor color, int hp, int subType) =>
        (this.type, this.color, this.hp, this.subType) = (type, color, hp, subType);

    public ElementConfig(BombType kind, ElementColor color) : this(ElementType.Bomb, color, HpOf(ElementType.Bomb, (int)kind), (int)kind) { }

    public ElementConfig(WqJSONObject json) => UpdateDateByJson(json);

    public void UpdateDateByJson(WqJSONObject json)
    {
        type = (ElementType)json.dict!["type"]!.i;
        subType = json.GetInt("subType", 0);
        color = (ElementColor)json.GetInt("color", 0);
        // Type and subtype must be read before this, as the default follows from them: without hp
        // a square bomb gets 2 and a jelly 1.
        hp = json.GetInt("hp", HpOf(type, subType));
        rowSpan = json.GetInt("rowSpan", 1);
        colSpan = json.GetInt("colSpan", 1);
        targetColor = (ElementColor)json.GetInt("targetColor", 0);
        targetNum = json.GetInt("targetNum", 0);
        colorGroupId = json.GetInt("colorGroupId", 0);
        direction = DirectionUtil.intToDir(json.GetInt("direction", 0));
    }

    static int HpOf(ElementType type, int subType) => type == ElementType.Bomb && subType == (int)BombType.Square ? 2 : 1;

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("type", (int)type);
        json.Add("color", (int)color);
        if (subType > 0) json.Add("subType", subType);
        if (hp > 1) json.Add("hp", hp);
        if (rowSpan > 1) json.Add("rowSpan", rowSpan);
        if (colSpan > 1) json.Add("colSpan", colSpan);
        // The number goes with the colour: with no target colour neither is written, and the
        // number is then read as 0.
        if (targetColor != ElementColor.None)
        {
            json.Add("targetColor", (int)targetColor);
            json.Add("targetNum", targetNum);
        }
        // Other pieces drop their group number, which is then read as 0.
        if (type == ElementType.Jelly && subType == (int)JellyType.ColorGroup) json.Add("colorGroupId", colorGroupId);
        if (direction != Direction.None) json.Add("direction", (int)direction);
        return json;
    }

    /// <summary>
    /// Hits, spans, target and direction don't count: two red jellies of one subtype are the same
    /// with hp 1 and hp 3.
    /// </summary>
    public bool IsSameType(ElementConfig? other) => other != null && (other.type, other.subType, other.color) == (type, subType, color);

    /// <summary>The picture of a jelly in the level editor.</summary>
    public string? GetResource() => type == ElementType.Jelly ? $"jelly{Math.Max((int)color, 1)}" : null;
}

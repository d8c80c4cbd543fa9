namespace Brisklume;

/// <summary>
/// A kind of piece that generators make. A level has each only once, so whoever counts pieces can go by it alone. One without a colour
/// (or a music note that is none in particular) stands for all of its kind: its variants are made instead, and count for it.
/// </summary>
public sealed class ElementPrototype(ElementType type, ElementColor color, int subType, int hp)
{
    public ElementType Type { get; } = type;
    public ElementColor Color { get; } = color;
    public int SubType { get; } = subType;
    public int Hp { get; } = hp;

    /// <summary>The general one that this is a variant of.</summary>
    public ElementPrototype? CountedEp { get; set; }

    public bool IsNotSpawnable { get; } = type switch
    {
        ElementType.Jelly or ElementType.Bomb or ElementType.WaterPot or ElementType.Key or ElementType.MarkedJelly or ElementType.Gift
            or ElementType.Fish => color == ElementColor.None,
        ElementType.MusicNote => subType == 0,
        _ => false,
    };

    public bool ShallowMatches(ElementType type, ElementColor color, int subType) => (Type, Color, SubType) == (type, color, subType);
    public bool DeepMatches(ElementType type, ElementColor color, int subType, int hp) => ShallowMatches(type, color, subType) && Hp == hp;

    public override string ToString() => $"[ElementPrototype: {Type}, {Color}, Subtype:{SubType}, Hp:{Hp}]"
        + (IsNotSpawnable ? "   (non-spawnable!)" : "") + (CountedEp == null ? "" : $"  Counts on:{CountedEp}");
}

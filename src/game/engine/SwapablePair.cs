namespace Brisklume;

/// <summary>What two swapped pieces do. The numbers weigh the kinds against each other.</summary>
public enum SwapType
{
    None = 0, Square_Normal = 1, Striped_Normal = 2, Cross_Normal = 3, Normal = 5, Fish_Fish = 6, Striped_Fish = 10, Striped_Striped = 12,
    Square_Fish = 18, Square_Square = 20, Square_Striped = 24, Cross_Square = 26, Cross_Striped = 27, Cross_Cross = 28,
    Color = 33, Color_Fish = 34, Color_Square = 35, Color_Striped = 36, Color_Cross = 41, Color_Color = 48,
    Dye = 65, Dye_Fish = 66, Dye_Striped = 68, Dye_Square = 72, Dye_Color = 80, Dye_Dye = 96,
}

/// <summary>Two neighbours that may be swapped, what it does, and how good a move it is.</summary>
/// <param name="activeCell">Where the piece that was moved comes from; when only the other one matches, that one's cell.</param>
public sealed class SwapablePair(SwapType type, CellModel activeCell, CellModel passiveCell, MatchInfo? active = null, MatchInfo? passive = null)
{
    public SwapType type { get; } = type;
    public CellModel activeCell { get; } = activeCell;
    public CellModel passiveCell { get; } = passiveCell;

    public MatchInfo? activeMatchInfo = active, passiveMatchInfo = passive;

    /// <summary>The best move has the most. Matches that are attached later don't count.</summary>
    public int weight { get; } = CalculateWeight(type, active, passive);

    /// <summary>The matches that the swap makes, that of the moved piece first.</summary>
    public List<MatchInfo> Matches
    {
        get
        {
            var matches = new List<MatchInfo>(2);
            if (activeMatchInfo != null) matches.Add(activeMatchInfo);
            if (passiveMatchInfo != null) matches.Add(passiveMatchInfo);
            return matches;
        }
    }

    public static SwapType GetSwapType(CellModel? activeCell, CellModel? passiveCell)
    {
        if (activeCell is not { isSwappable: true, element: { } a } || passiveCell is not { isSwappable: true, element: { } b }) return SwapType.None;
        if (a.isRanged || b.isRanged) return SwapType.None;
        if (a.isBomb && b.isBomb) return OfBombs(Kind(a), Kind(b));
        if (!a.isBomb && !b.isBomb) return ByCombo(a, b);

        var (bomb, other) = a.isBomb ? (a, b) : (b, a);
        return Kind(bomb) switch
        {
            ElementCombo.Square => SwapType.Square_Normal,
            ElementCombo.Cross => SwapType.Cross_Normal,
            ElementCombo.Striped => SwapType.Striped_Normal,
            ElementCombo.Color when other.isSwappableWithColorBomb() => SwapType.Color,
            ElementCombo.Invalid when !bomb.isDyeBomb => SwapType.Normal,
            _ => SwapType.None,
        };
    }

    /// <summary>Nothing has a use for dye bombs, so they form no pair.</summary>
    static ElementCombo Kind(ElementModel bomb) => bomb.isDyeBomb ? ElementCombo.Invalid : bomb.combo;

    static SwapType OfBombs(ElementCombo a, ElementCombo b) => (a > b ? (a, b) : (b, a)) switch
    {
        (ElementCombo.Color, ElementCombo.Color) => SwapType.Color_Color,
        (ElementCombo.Color, ElementCombo.Cross) => SwapType.Color_Cross,
        (ElementCombo.Color, ElementCombo.Striped) => SwapType.Color_Striped,
        (ElementCombo.Color, ElementCombo.Square) => SwapType.Color_Square,
        (ElementCombo.Cross, ElementCombo.Cross) => SwapType.Cross_Cross,
        (ElementCombo.Cross, ElementCombo.Striped) => SwapType.Cross_Striped,
        (ElementCombo.Cross, ElementCombo.Square) => SwapType.Cross_Square,
        (ElementCombo.Striped, ElementCombo.Striped) => SwapType.Striped_Striped,
        (ElementCombo.Striped, ElementCombo.Square) => SwapType.Square_Striped,
        (ElementCombo.Square, ElementCombo.Square) => SwapType.Square_Square,
        _ => SwapType.None,
    };

    static SwapType ByCombo(ElementModel a, ElementModel b) =>
        a.combo == ElementCombo.None || b.combo == ElementCombo.None ? SwapType.None : SwapType.Normal;

    /// <summary>Two special pieces before any match, and a match before a single special piece.</summary>
    static int CalculateWeight(SwapType type, MatchInfo? active, MatchInfo? passive)
    {
        if (type != SwapType.Normal) return (int)type * 10000;
        return 50000 + Of(active) + Of(passive) + (active != null && passive != null ? 1000 : 0);
        static int Of(MatchInfo? match) => match == null ? 0 : 100 * (int)(match.complex?.combo ?? 0) + match.matchCells.Count;
    }
}

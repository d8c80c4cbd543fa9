namespace Brisklume;

/// <summary>Kinds of shapes; those through one cell are added up.</summary>
[Flags]
public enum MatchType { None, Horizontal = 1, Vertical = 2, Foursquare = 4 }

/// <summary>A match to be carried out: what goes, and the special piece that it forms, if any.</summary>
/// <param name="complexFixedCell">Where the special piece is born.</param>
public sealed class MatchInfo(IReadOnlyList<CellModel> matchCells, ElementModel? complex = null, CellModel? complexFixedCell = null)
{
    public IReadOnlyList<CellModel> matchCells { get; } = matchCells;
    public ElementModel? complex { get; } = complex;
    public CellModel? complexFixedCell { get; } = complexFixedCell;
    public ElementColor color { get; } = matchCells[0].element?.color ?? ElementColor.None;
    public bool containClock { get; } = matchCells.Any(static c => c.element is { type: ElementType.Clock });
    public bool containGift { get; } = matchCells.Any(static c => c.element is { isGift: true });

    public override string ToString() => $"[MatchInfo: {color} {string.Join(' ', matchCells.Select(static c => $"{c.row}_{c.col}"))}, complex={complex}, at {complexFixedCell?.pos}]";
}

/*
 * Measures a block of cells in rows and columns, compared by value.
 */
namespace Brisklume;

public readonly record struct GridSize(int rowSpan, int colSpan)
{
    public static readonly GridSize zero = default;

    /// <summary>Of a square match.</summary>
    public static readonly GridSize foursquare = new(2, 2);

    /// <summary>
    /// The shift binds first: 2 by 3 gives 2 ^ 12 = 14.
    /// </summary>
    public override int GetHashCode() => rowSpan ^ colSpan << 2;
    public override string ToString() => $"[GridSize:({rowSpan},{colSpan})]";
}

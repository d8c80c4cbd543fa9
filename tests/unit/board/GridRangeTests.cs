/*
 * Checks the arithmetic of GridRange, which is made of a lowest row and column and two spans, so
 * that its highest row is minRow + rowSpan - 1.
 */
using Brisklume;

namespace BoardTests;

public class GridRangeTests
{
    [Fact]
    public void CornersInAnyOrderSpanARange()
    {
        var range = GridRange.Get(new GridPosition(3, 1), new GridPosition(1, 4));
        Assert.Equal(new GridRange(1, 1, 3, 4), range);
        Assert.Equal((3, 4), (range.maxRow, range.maxCol));
        // Setting a maximum changes the span and keeps the minimum: 6 - 1 + 1 gives six rows.
        Assert.Equal(new GridRange(1, 1, 6, 2), range with { maxRow = 6, maxCol = 2 });
        Assert.True(range.Contains(3, 4) && range.Contains(range) && range.Contains(new GridRange(2, 2, 2, 1)));
        // The last range covers rows 3 and 4, so it begins inside but sticks out.
        Assert.False(range.Contains(0, 1) || range.Contains(4, 1) || range.Contains(1, 5) || range.Contains(new GridRange(3, 1, 2, 1)));
    }

    [Fact]
    public void OnlyWhatOverlapsHasSomethingInCommon()
    {
        var range = new GridRange(0, 0, 3, 3);
        Assert.Equal(new GridRange(2, 1, 1, 2), range.intersection(new(2, 1, 5, 9)));
        // The first two only touch the range at its edge, and the third has no rows at all.
        foreach (var apart in (GridRange[])[new(3, 0, 2, 2), new(0, -2, 3, 2), new(1, 1, 0, 4)])
        {
            Assert.False(range.intersection(apart).isValid);
            Assert.False(apart.intersection(range).isValid);
        }
    }
}

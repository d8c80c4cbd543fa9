/*
 * Gives bitmaps as rows of 32-bit pixels and finds the box round those that are not zero.
 */
using SkiaSharp;

namespace Packer;

static class Pixels
{
    /// <summary>The part that is not clear; a single pixel when all is.</summary>
    public static SKRectI Used(SKBitmap bitmap)
    {
        // Right and bottom are exclusive; top stays -1 until a row has something in it.
        var (left, top, right, bottom) = (bitmap.Width, -1, 0, 0);
        for (var y = 0; y < bitmap.Height; y++)
        {
            var row = Row(bitmap, y);
            var first = row.IndexOfAnyExcept(0u);
            if (first < 0) continue;
            if (top < 0) top = y;
            bottom = y + 1;
            left = Math.Min(left, first);
            right = Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1);
        }
        return top < 0 ? new(0, 0, 1, 1) : new(left, top, right, bottom);
    }

    /// <summary>
    /// Steps by RowBytes, and gives a view that is valid only while the bitmap lives.
    /// </summary>
    public static unsafe Span<uint> Row(SKBitmap bitmap, int y) =>
        new((byte*)bitmap.GetPixels() + (long)y * bitmap.RowBytes, bitmap.Width);
}

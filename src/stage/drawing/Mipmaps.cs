/*
 * Builds a chain of copies with four bytes a pixel, each averaged from the one before it. Add and
 * Length both step through Half, so the array ends exactly with the last copy.
 */
namespace Stage;

/// <summary>Copies of a picture in half its size, a quarter and so on, down to one pixel: all behind the picture, in one row of bytes.</summary>
public static class Mipmaps
{
    public static byte[] Add(ReadOnlySpan<byte> pixels, int width, int height)
    {
        var all = new byte[Length(width, height)];
        pixels.CopyTo(all);
        for (var at = 0; width > 1 || height > 1;)
        {
            var next = at + width * height * 4;
            var (w, h) = Half(width, height);
            Halve(all.AsSpan(at, width * height * 4), width, height, all.AsSpan(next, w * h * 4), w);
            (at, width, height) = (next, w, h);
        }
        return all;
    }

    public static int Length(int width, int height)
    {
        // For 4 x 2 pixels this sums 32 + 8 + 4 = 44 bytes.
        var length = width * height * 4;
        while (width > 1 || height > 1)
        {
            (width, height) = Half(width, height);
            length += width * height * 4;
        }
        return length;
    }

    public static (int Width, int Height) Half(int width, int height) => (Math.Max(width / 2, 1), Math.Max(height / 2, 1));

    static void Halve(ReadOnlySpan<byte> from, int width, int height, Span<byte> to, int newWidth)
    {
        // A side of one pixel has no neighbour: offset 0 counts the same pixel again.
        var (right, below) = (width > 1 ? 4 : 0, height > 1 ? width * 4 : 0);
        for (var i = 0; i < to.Length; i++)
        {
            var (pixel, part) = (i >> 2, i & 3);
            // Upper left of the four source pixels: from width 4 to 2, pixel 3 starts at byte 32 +
            // 8 = 40.
            var at = pixel / newWidth * 2 * width * 4 + pixel % newWidth * 8 + part;
            to[i] = (byte)(from[at] + from[at + right] + from[at + below] + from[at + right + below] + 2 >> 2);
        }
    }
}

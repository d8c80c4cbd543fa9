using SkiaSharp;

namespace Packer;

/// <summary>A picture in all sizes in which Windows shows a program, in one file.</summary>
static class IconFile
{
    static readonly int[] Sizes = [256, 64, 48, 32, 24, 16];

    /// <param name="draw">Draws the picture at a scale, cut to what can be seen.</param>
    public static void Write(Stream to, Func<float, SKBitmap> draw)
    {
        using var plain = draw(1);
        var pictures = Array.ConvertAll(Sizes, size => Centred(draw, size, (float)size / Math.Max(plain.Width, plain.Height)));
        using var file = new BinaryWriter(to);
        const short icon = 1, planes = 1, bits = 32;
        const int header = 6, entry = 16;
        file.Write((short)0);
        file.Write(icon);
        file.Write((short)Sizes.Length);
        var at = header + entry * Sizes.Length;
        for (var i = 0; i < Sizes.Length; i++)
        {
            // A byte has no room for 256, so 0 says it.
            file.Write((byte)Sizes[i]);
            file.Write((byte)Sizes[i]);
            file.Write((short)0);
            file.Write(planes);
            file.Write(bits);
            file.Write(pictures[i].Length);
            file.Write(at);
            at += pictures[i].Length;
        }
        foreach (var picture in pictures) file.Write(picture);
    }

    static byte[] Centred(Func<float, SKBitmap> draw, int size, float scale)
    {
        using var picture = draw(scale);
        using var square = new SKBitmap(size, size);
        using var canvas = new SKCanvas(square);
        canvas.DrawBitmap(picture, (size - picture.Width) / 2, (size - picture.Height) / 2, SKSamplingOptions.Default);
        canvas.Flush();
        return square.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }
}

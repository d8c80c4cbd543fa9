/*
 * Draws textured, coloured triangles on the processor into a buffer of premultiplied colours and
 * makes a bitmap of them. Fill sets the background; each Draw then blends its triangles over what
 * the buffer already holds, so the order of calls decides what lies on top. ToBitmap comes last
 * and averages square blocks of pixels, so the painter must be made larger than the wanted picture
 * by the factor given there.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Packer;

/// <summary>Draws a draw list without a graphics card: slowly, but as the window would. Masks and clips are left out.</summary>
sealed class SoftPainter(int width, int height)
{
    /// <summary>Colours with alpha multiplied in.</summary>
    readonly Vector4[] _pixels = new Vector4[width * height];

    public void Fill(Color color) => Array.Fill(_pixels, new(color.R * color.A, color.G * color.A, color.B * color.A, color.A));

    /// <param name="toPixels">From the world to pixels, with y running down.</param>
    public void Draw(DrawList list, in Matrix4x4 toPixels)
    {
        foreach (var batch in list.Batches)
        {
            // Indices count from the start of the list's vertices, not of the batch, and each
            // three make a triangle.
            var indices = list.Indices.Slice(batch.FirstIndex, batch.IndexCount);
            for (var i = 0; i < indices.Length; i += 3)
                Draw(batch.Texture, toPixels, list.Vertices[indices[i]], list.Vertices[indices[i + 1]], list.Vertices[indices[i + 2]]);
        }
    }

    void Draw(Texture texture, in Matrix4x4 toPixels, in Vertex a, in Vertex b, in Vertex c)
    {
        var (pa, pb, pc) = (At(a, toPixels), At(b, toPixels), At(c, toPixels));
        // Twice the area, with a sign for the direction of turning. Dividing by it makes the
        // weights below positive inside a triangle of either direction; at zero there would be
        // nothing to divide by.
        var area = Cross(pb - pa, pc - pa);
        if (area == 0) return;
        var min = Vector2.Max(Vector2.Min(pa, Vector2.Min(pb, pc)), Vector2.Zero);
        // Both corners are cut to the buffer, so no index below can leave it. A triangle wholly
        // outside gives an empty loop.
        var max = Vector2.Min(Vector2.Max(pa, Vector2.Max(pb, pc)), new(width, height));
        var (colorA, colorB, colorC) = (Unpack(a.Color), Unpack(b.Color), Unpack(c.Color));
        for (var y = (int)min.Y; y < max.Y; y++)
            for (var x = (int)min.X; x < max.X; x++)
            {
                var p = new Vector2(x + 0.5f, y + 0.5f);
                var u = Cross(pb - p, pc - p) / area;
                var v = Cross(pc - p, pa - p) / area;
                var w = 1 - u - v;
                // A point on the edge between two triangles belongs to one of them only.
                if (u < 0 || v < 0 || w <= 0) continue;
                var color = Sample(texture, a.Uv * u + b.Uv * v + c.Uv * w) * (colorA * u + colorB * v + colorC * w);
                ref var pixel = ref _pixels[y * width + x];
                // With an alpha of 0.25, three quarters of what was there remain.
                pixel = color + pixel * (1 - color.W);
            }
    }

    static Vector2 At(in Vertex vertex, in Matrix4x4 toPixels)
    {
        // Depth is dropped: only the order in the list decides what covers what.
        var at = Vector3.Transform(vertex.Position, toPixels);
        return new(at.X, at.Y);
    }

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    static Vector4 Sample(Texture texture, Vector2 uv)
    {
        // Texel centres lie at halves: in a texture 4 wide, u = 0.125 gives 0.5 - 0.5 = 0, which
        // is texel 0 unmixed. Left of that it is negative, so Floor is needed where a cast would
        // round towards zero.
        var at = uv * new Vector2(texture.Width, texture.Height) - new Vector2(0.5f);
        var (x, y) = ((int)MathF.Floor(at.X), (int)MathF.Floor(at.Y));
        var (fx, fy) = (at.X - x, at.Y - y);
        return Vector4.Lerp(Vector4.Lerp(Texel(texture, x, y), Texel(texture, x + 1, y), fx),
            Vector4.Lerp(Texel(texture, x, y + 1), Texel(texture, x + 1, y + 1), fx), fy);
    }

    /// <summary>
    /// Places beyond the border take the nearest texel of the edge, so the picture doesn't repeat.
    /// </summary>
    static Vector4 Texel(Texture texture, int x, int y) =>
        Unpack(BitConverter.ToUInt32(texture.Pixels, (Math.Clamp(y, 0, texture.Height - 1) * texture.Width + Math.Clamp(x, 0, texture.Width - 1)) * 4));

    static Vector4 Unpack(uint color) => new Vector4(color & 255, color >> 8 & 255, color >> 16 & 255, color >> 24) / 255;

    /// <summary>The picture, reduced by a whole number so that its edges are smooth.</summary>
    public SKBitmap ToBitmap(int reduce)
    {
        var bitmap = new SKBitmap(new SKImageInfo(width / reduce, height / reduce, SKColorType.Rgba8888, SKAlphaType.Premul));
        var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        for (var at = 0; at < pixels.Length; at++)
        {
            // The upper left pixel of the block: at = 5 in a bitmap 4 wide, reduced by 2, begins
            // at x = 2, y = 2.
            var (x, y) = (at % bitmap.Width * reduce, at / bitmap.Width * reduce);
            var sum = Vector4.Zero;
            // Blending can add up to more than one; uncut, that would spill into the next
            // channel's bits.
            for (var i = 0; i < reduce * reduce; i++) sum += Vector4.Min(_pixels[(y + i / reduce) * width + x + i % reduce], Vector4.One);
            // The added half makes the cast below round: 127.5 becomes 128, and 255.5 still
            // becomes 255.
            sum = sum / (reduce * reduce) * 255 + new Vector4(0.5f);
            pixels[at] = (uint)sum.X | (uint)sum.Y << 8 | (uint)sum.Z << 16 | (uint)sum.W << 24;
        }
        return bitmap;
    }
}

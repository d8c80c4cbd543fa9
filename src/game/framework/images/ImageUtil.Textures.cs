namespace WqKit;

public static partial class ImageUtil
{
    /// <summary>How much of a covered stretch counts: its far edge must not touch the next pixel.</summary>
    const float Inner = 0.9999f;

    /// <summary>
    /// A copy in another size, each of whose pixels is the mean of those that it covers; the texture itself when the size stays.
    /// </summary>
    public static Texture ScaleTexture2D(Texture texture, float widthFactor, float heightFactor, bool mipmaps = false, bool apply = true)
    {
        var (width, height) = (Scaled(texture.Width, widthFactor), Scaled(texture.Height, heightFactor));
        if ((width, height) == (texture.Width, texture.Height)) return texture;
        var copy = new Texture(width, height) { Mipmaps = mipmaps };
        var (columns, rows) = ((float)texture.Width / width, (float)texture.Height / height);
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                var mean = Mean(texture, x * columns, columns, y * rows, rows);
                for (var channel = 0; channel < 4; channel++) copy.Pixels[(y * width + x) * 4 + channel] = (byte)MathF.Round(mean[channel]);
            }
        if (apply) copy.Touch();
        return copy;

        static int Scaled(int size, float factor) => Math.Max(1, (int)MathF.Round(size * factor));
    }

    static Vector4 Mean(Texture texture, float left, float width, float top, float height)
    {
        var (right, bottom) = (left + width * Inner, top + height * Inner);
        var sum = Vector4.Zero;
        for (var y = (int)top; y < bottom; y++)
            for (var x = (int)left; x < right; x++)
            {
                var at = (Math.Min(y, texture.Height - 1) * texture.Width + Math.Min(x, texture.Width - 1)) * 4;
                var covered = (MathF.Min(x + 1, right) - MathF.Max(x, left)) * (MathF.Min(y + 1, bottom) - MathF.Max(y, top));
                sum += new Vector4(texture.Pixels[at], texture.Pixels[at + 1], texture.Pixels[at + 2], texture.Pixels[at + 3]) * covered;
            }
        return sum / (width * height);
    }

    /// <summary>
    /// A copy without the clear edges, or with as much of them on opposite sides so that the middle stays the middle. A texture
    /// that is clear all over comes back itself.
    /// </summary>
    public static Texture TrimTexture2D(Texture texture, bool symmetric, bool mipmaps = false, bool apply = true)
    {
        var (left, top, right, bottom) = (texture.Width, texture.Height, texture.Width, texture.Height);
        for (var y = 0; y < texture.Height; y++)
            for (var x = 0; x < texture.Width; x++)
            {
                if (texture.Pixels[(y * texture.Width + x) * 4 + 3] == 0) continue;
                (left, top) = (Math.Min(left, x), Math.Min(top, y));
                (right, bottom) = (Math.Min(right, texture.Width - 1 - x), Math.Min(bottom, texture.Height - 1 - y));
            }
        if (left == texture.Width) return texture;
        if (symmetric)
        {
            left = right = Math.Min(left, right);
            top = bottom = Math.Min(top, bottom);
        }

        var copy = new Texture(texture.Width - left - right, texture.Height - top - bottom) { Mipmaps = mipmaps };
        var row = copy.Width * 4;
        for (var y = 0; y < copy.Height; y++) Array.Copy(texture.Pixels, ((top + y) * texture.Width + left) * 4, copy.Pixels, y * row, row);
        if (apply) copy.Touch();
        return copy;
    }
}

using SkiaSharp;

namespace Stage;

/// <summary>Textures as the bytes of a picture file.</summary>
public static class TextureFiles
{
    public static byte[] ToPng(this Texture texture) => Encode(texture, SKEncodedImageFormat.Png, 100);

    public static byte[] ToJpeg(this Texture texture, int quality = 90) => Encode(texture, SKEncodedImageFormat.Jpeg, quality);

    static unsafe byte[] Encode(Texture texture, SKEncodedImageFormat format, int quality)
    {
        fixed (byte* pixels = texture.Pixels)
        {
            var info = new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
            using var map = new SKPixmap(info, (nint)pixels);
            using var data = map.Encode(format, quality) ?? throw new InvalidOperationException($"{texture} could not be written as {format}.");
            return data.ToArray();
        }
    }
}

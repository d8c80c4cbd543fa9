using SkiaSharp;

namespace Stage;

/// <summary>Textures from and to the bytes of a picture file.</summary>
public static class TextureFiles
{
    /// <summary>Reads a PNG or JPEG; none when the bytes are no whole picture, or one that is too large.</summary>
    public static unsafe Texture? Read(ReadOnlySpan<byte> file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec == null || !Texture.Fits(codec.Info.Width, codec.Info.Height)) return null;
        var info = codec.Info.WithColorType(SKColorType.Rgba8888).WithAlphaType(SKAlphaType.Premul);
        var texture = new Texture(info.Width, info.Height);
        fixed (byte* pixels = texture.Pixels)
            return codec.GetPixels(info, (nint)pixels) == SKCodecResult.Success ? texture : null;
    }

    /// <summary>A tenth larger than it could be, in a quarter of the time.</summary>
    public static unsafe byte[] ToPng(this Texture texture)
    {
        fixed (byte* pixels = texture.Pixels)
        {
            var info = new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
            using var map = new SKPixmap(info, (nint)pixels);
            using var data = map.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, zLibLevel: 1)) ?? throw new InvalidOperationException($"{texture} can't be written.");
            return data.ToArray();
        }
    }
}

/*
 * Goes through the textures of a bundle, encodes the pixels of each as a PNG in the given folder
 * and prints its path and size.
 */
using SkiaSharp;

namespace Packer;

/// <summary>Writes the texture pages of a bundle as PNGs, to look at what the game gets.</summary>
static class PagesCommand
{
    public static unsafe int Run(Arguments arguments)
    {
        var (file, folder) = (arguments.Next("BUNDLE"), arguments.Next("FOLDER"));
        using var bundle = new Bundle(file);
        foreach (var (type, path) in bundle.Contents.Where(c => c.Type == nameof(Texture)))
        {
            if (bundle.Load(path, typeof(Texture)) is not Texture texture) continue;
            // Slashes become dots, so that "Icons/Gold#0" lies straight in the folder as
            // "Icons.Gold#0.png".
            var output = Path.Combine(folder, path.Replace('/', '.') + ".png");
            Directory.CreateDirectory(folder);
            // The image does not copy these pixels, so it must be encoded while they are pinned.
            fixed (byte* pixels = texture.Pixels)
            {
                using var image = SKImage.FromPixels(new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)pixels);
                using var png = image.Encode(SKEncodedImageFormat.Png, 100);
                using var stream = File.Create(output);
                png.SaveTo(stream);
            }
            Console.WriteLine($"{output}: {texture.Width} x {texture.Height}");
        }
        return 0;
    }
}

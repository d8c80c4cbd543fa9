using SkiaSharp;

namespace Packer;

/// <summary>Renders an SVG for whoever draws it: all of it with its texts, or one group as the game gets it, also as a program's icon.</summary>
static class DrawCommand
{
    public static int Run(Arguments arguments)
    {
        var (id, scale) = (arguments.Option("id"), arguments.Number("scale", 1));
        var without = arguments.Option("without")?.Split(',') ?? [];
        var (file, output) = (arguments.Next("FILE.svg"), arguments.Next("OUT"));
        var drawing = new Drawing(file, File.ReadAllBytes(file));
        if (id != null && !drawing.Has(id)) throw drawing.Error($"There is no '{id}'. There are {string.Join(", ", drawing.Groups)}.");

        using var stream = File.Create(output);
        if (output.EndsWith(".ico", StringComparison.OrdinalIgnoreCase))
        {
            IconFile.Write(stream, Draw);
            return 0;
        }
        using var bitmap = Draw(scale);
        bitmap.Encode(stream, SKEncodedImageFormat.Png, 100);
        Console.WriteLine($"{output}: {bitmap.Width} x {bitmap.Height}");
        return 0;

        SKBitmap Draw(float scale) =>
            id == null ? drawing.Draw(null, drawing.ViewBox, scale, without, texts: true) : DrawGroup(drawing, id, scale, without);
    }

    /// <summary>All that the group covers, wherever its origin lies.</summary>
    static SKBitmap DrawGroup(Drawing drawing, string id, float scale, string[] without)
    {
        using var bitmap = drawing.DrawWhole(id, scale, out _, without: without, reach: MathF.Max(drawing.ViewBox.Width, drawing.ViewBox.Height));
        var part = new SKBitmap();
        bitmap.ExtractSubset(part, Pixels.Used(bitmap));
        return part.Copy();
    }
}

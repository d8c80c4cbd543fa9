/*
 * Hands the SVG renderer typefaces that are embedded in the assembly, loading each cut on first
 * use and keeping it for later calls.
 */
using SkiaSharp;
using Svg.Skia.TypefaceProviders;

namespace Packer;

/// <summary>Gives drawings the game's own Open Sans, whatever fonts the system has.</summary>
sealed class OwnFonts : ITypefaceProvider
{
    readonly Dictionary<int, SKTypeface> _byWeight = [];

    public SKTypeface? FromFamilyName(string family, SKFontStyleWeight weight, SKFontStyleWidth width, SKFontStyleSlant slant)
    {
        if (!family.Contains("Open Sans")) return null;
        // Rounds down to a hundred, then clamps: 450 gives 600, 750 gives 700.
        var cut = Math.Clamp((int)weight / 100 * 100, 600, 800);
        if (!_byWeight.TryGetValue(cut, out var font))
            _byWeight[cut] = font = SKTypeface.FromStream(typeof(Text).Assembly.GetManifestResourceStream($"fonts/{cut}.ttf")!);
        return font;
    }
}

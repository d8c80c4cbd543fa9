using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;

namespace Stage;

/// <summary>A typeface, ready to be shaped and drawn.</summary>
sealed class FontFace
{
    public SKTypeface Typeface { get; }
    public Font Shaper { get; }
    public float UnitsPerEm { get; }

    /// <summary>The system has no heavier cut: its letters are drawn a little fatter to match ours.</summary>
    public bool Embolden { get; }

    // HarfBuzz reads from these bytes for as long as the face lives, which is as long as the program.
    readonly GCHandle _bytes;

    public FontFace(SKTypeface typeface, byte[] data, int index, bool embolden = false)
    {
        Typeface = typeface;
        Embolden = embolden;
        _bytes = GCHandle.Alloc(data, GCHandleType.Pinned);
        var blob = new HarfBuzzSharp.Blob(_bytes.AddrOfPinnedObject(), data.Length, MemoryMode.ReadOnly);
        var face = new Face(blob, (uint)index);
        UnitsPerEm = face.UnitsPerEm;
        Shaper = new Font(face);
        Shaper.SetFunctionsOpenType();
    }

    public bool Has(int codepoint) => Shaper.TryGetNominalGlyph((uint)codepoint, out var glyph) && glyph != 0;
}

/// <summary>
/// The fonts of the game: Open Sans in three weights, and for scripts that it lacks whatever the system offers. Each is
/// opened when it is first needed.
/// </summary>
static class Fonts
{
    static readonly Dictionary<int, FontFace> Own = [];
    static readonly Dictionary<(int Block, int Weight), FontFace?> ByBlock = [];
    static readonly Dictionary<string, FontFace> Opened = [];
    static readonly HashSet<int> Missing = [];

    /// <summary>Asked in this order for ideographs, whose shapes differ by language.</summary>
    public static string Language { get; set; } = "en";

    public static FontFace ForWeight(int weight)
    {
        weight = weight <= 650 ? 600 : weight <= 750 ? 700 : 800;
        if (Own.TryGetValue(weight, out var face)) return face;
        using var stream = typeof(Fonts).Assembly.GetManifestResourceStream($"fonts/{weight}.ttf")!;
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return Own[weight] = new(SKTypeface.FromData(SKData.CreateCopy(bytes)), bytes, 0);
    }

    /// <summary>The face that draws a character: our own, else the system's, else our own with its empty box.</summary>
    public static FontFace For(int codepoint, int weight)
    {
        var own = ForWeight(weight);
        if (codepoint < 0x250 || own.Has(codepoint)) return own;
        var block = (codepoint >> 7, weight);
        if (ByBlock.TryGetValue(block, out var known) && known?.Has(codepoint) == true) return known;
        var found = Search(codepoint, weight);
        if (found == null)
        {
            if (Missing.Add(codepoint >> 7)) Log.Warn($"No font of this system has the character U+{codepoint:X4}; a box stands for it and its like.");
            return own;
        }
        ByBlock[block] = found;
        return found;
    }

    static FontFace? Search(int codepoint, int weight)
    {
        var style = new SKFontStyle(weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
        var typeface = SKFontManager.Default.MatchCharacter(null, style, [LanguageTag()], codepoint);
        if (typeface == null) return null;
        var name = $"{typeface.FamilyName} {typeface.FontWeight}";
        if (Opened.TryGetValue(name, out var known)) return known;
        using var stream = typeface.OpenStream(out var index);
        if (stream == null) return null;
        var bytes = new byte[stream.Length];
        stream.Read(bytes, bytes.Length);
        return Opened[name] = new(typeface, bytes, index, typeface.FontWeight < 600);
    }

    static string LanguageTag() => Language switch { "zh" => "zh-Hant", "cn" => "zh-Hans", var code => code };
}

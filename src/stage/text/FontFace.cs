using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;
using Bytes = HarfBuzzSharp.Blob;

namespace Stage;

/// <summary>One cut of a font: knows its signs, sets them beside each other, and gives their outlines.</summary>
sealed class FontFace
{
    static int _lastId;

    /// <summary>A small number, for keys.</summary>
    public int Id { get; } = ++_lastId;

    /// <summary>Turns the font's own units into ems.</summary>
    public float Unit { get; }

    readonly Font _shaper;
    readonly SKFont _outlines;

    FontFace(SKTypeface typeface, Face face)
    {
        Unit = 1f / face.UnitsPerEm;
        _shaper = new(face);
        _shaper.SetScale(face.UnitsPerEm, face.UnitsPerEm);
        _outlines = new(typeface) { Hinting = SKFontHinting.None, LinearMetrics = true, Embolden = typeface.FontWeight < 600 };
    }

    /// <summary>A font that comes with the program and so lies in memory for good.</summary>
    public static unsafe FontFace From(UnmanagedMemoryStream resource)
    {
        var (start, length) = ((nint)resource.PositionPointer, (int)resource.Length);
        return new(SKTypeface.FromData(SKData.Create(start, length)), new(new Bytes(start, length, MemoryMode.ReadOnly), 0));
    }

    /// <summary>A font of the system, which may be large: only those of its tables are read that somebody asks for.</summary>
    public static FontFace From(SKTypeface typeface) => new(typeface, new((_, tag) => Table(typeface, tag)));

    static Bytes Table(SKTypeface typeface, uint tag)
    {
        var size = typeface.GetTableSize(tag);
        if (size == 0) return Bytes.Empty;
        var table = Marshal.AllocHGlobal(size);
        typeface.TryGetTableData(tag, 0, size, table);
        return new(table, size, MemoryMode.ReadOnly, () => Marshal.FreeHGlobal(table));
    }

    public bool Has(int sign) => _shaper.TryGetNominalGlyph(sign, out _);

    public void Shape(HarfBuzzSharp.Buffer letters) => _shaper.Shape(letters);

    /// <summary>The outline at a size in pixels; none for what leaves no trace.</summary>
    public SKPath? Outline(ushort glyph, float size)
    {
        if (glyph == 0) return Box(size);
        _outlines.Size = size;
        return _outlines.GetGlyphPath(glyph);
    }

    /// <summary>Stands for a sign that no font has. Many fonts leave that one empty, which would hide that something is missing.</summary>
    static SKPath Box(float size)
    {
        using var box = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        box.AddRect(new(0.06f * size, -0.7f * size, 0.5f * size, 0));
        box.AddRect(new(0.14f * size, -0.62f * size, 0.42f * size, -0.08f * size));
        return box.Detach();
    }
}

/*
 * Holds colours as floats with alpha kept apart, so tints and blends work on plain parts, and only
 * Packed multiplies alpha in and narrows to bytes for the vertices. Text goes the other way:
 * TryParse turns hex digits into parts, Parse throws where it fails, and ToString writes eight
 * digits that TryParse reads back.
 */
using System.Globalization;
using System.Numerics;
using System.Runtime.Intrinsics;

namespace Stage;

/// <summary>A colour with straight alpha; each part from 0 to 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    public Color WithAlpha(float a) => new(R, G, B, a);

    /// <summary>
    /// Extrapolates when t lies outside 0 to 1, since nothing is clamped here.
    /// </summary>
    public static Color Lerp(Color a, Color b, float t) =>
        new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);

    /// <summary>A point on the way through several colours, from 0 to 1.</summary>
    public static Color Along(List<Color> colors, float part)
    {
        // Needs at least one colour. With three, part 0.75 gives 1.5: halfway from the second to
        // the third.
        var at = Math.Clamp(part, 0, 1) * (colors.Count - 1);
        var before = Math.Min((int)at, colors.Count - 1);
        return before + 1 < colors.Count ? Lerp(colors[before], colors[before + 1], at - before) : colors[before];
    }

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>With alpha multiplied in, as vertices carry it: four bytes, red lowest.</summary>
    public uint Packed()
    {
        // Clamped only after alpha is in, so a part above 1 may still fit. The added half makes
        // the truncating conversion round: 0.5 becomes 128.
        var v = Vector4.Clamp(new Vector4(R, G, B, 1) * A, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        var bytes = Vector128.ConvertToInt32Native(v.AsVector128()).AsByte();
        // Gathers the lowest byte of each of the four integers; ToScalar drops the rest.
        return Vector128.ShuffleNative(bytes, Vector128.Create((byte)0, 4, 8, 12, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0)).AsUInt32().ToScalar();
    }

    /// <summary>Reads "#rgb", "#rrggbb" or "#rrggbbaa".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        // Stays white whenever parsing fails.
        color = White;
        text = text.TrimStart('#');
        if (!uint.TryParse(text, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var v)) return false;
        switch (text.Length)
        {
            // Dividing by 15 equals doubling the digit: 8/15 is 0x88/255.
            case 3: color = new((v >> 8 & 15) / 15f, (v >> 4 & 15) / 15f, (v & 15) / 15f); return true;
            case 6: color = new((v >> 16 & 255) / 255f, (v >> 8 & 255) / 255f, (v & 255) / 255f); return true;
            case 8: color = new((v >> 24) / 255f, (v >> 16 & 255) / 255f, (v >> 8 & 255) / 255f, (v & 255) / 255f); return true;
            default: return false;
        }
    }

    public static Color Parse(string text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"'{text}' is no colour; write #rrggbb or #rrggbbaa.");

    public override string ToString() => $"#{(int)(R * 255 + .5f):x2}{(int)(G * 255 + .5f):x2}{(int)(B * 255 + .5f):x2}{(int)(A * 255 + .5f):x2}";
}

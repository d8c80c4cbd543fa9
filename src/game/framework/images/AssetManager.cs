using System.Runtime.InteropServices;

namespace WqKit;

public static class AssetManager
{
    static readonly Dictionary<Color, Texture> _smallTextures = [];

    /// <summary>The address under which a local file can be requested. One inside of an archive already has its own.</summary>
    public static string GetFileURL(string path) =>
        new Uri(path.StartsWith("jar:file://", StringComparison.Ordinal) ? path : Path.GetFullPath(path)).AbsoluteUri;

    /// <summary>4 x 4 pixels of one colour, the same texture each time.</summary>
    public static Texture GetSmallTexture(Color color)
    {
        if (_smallTextures.TryGetValue(color, out var known)) return known;
        var texture = new Texture(4, 4);
        MemoryMarshal.Cast<byte, uint>(texture.Pixels.AsSpan()).Fill(color.Packed());
        texture.Touch();
        return _smallTextures[color] = texture;
    }
}

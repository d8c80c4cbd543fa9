using System.Runtime.InteropServices;

namespace WqKit;

public static class AssetManager
{
    static readonly Dictionary<Color, Texture> _smallTextures = [];

    /// <summary>The address under which a local file can be requested. One inside of an archive already has its own.</summary>
    public static string GetFileURL(string path)
    {
        if (path.StartsWith("jar:file://", StringComparison.Ordinal)) return new Uri(path).AbsoluteUri;
        // An address that is made of a plain path takes a folder called "%D0%98" for one that is escaped already.
        var full = Path.GetFullPath(path).Replace(Path.DirectorySeparatorChar, '/').TrimStart('/');
        return "file:///" + Uri.EscapeDataString(full).Replace("%2F", "/").Replace("%3A", ":");
    }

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

using System.Buffers.Binary;
using System.Text;

namespace Brisklume;

/// <summary>
/// A configuration pack: named entries, each one LZF block of JSON. Only names and places are kept; an entry is read when
/// it is asked for. What a damaged pack says about its own lengths is held against the file.
/// </summary>
public sealed class ConfigPack
{
    readonly string _path;
    readonly Dictionary<string, long> _offsets = [];
    readonly bool _isIndexed;

    public ConfigPack(string path)
    {
        _path = path;
        using var file = File.OpenRead(path);
        Span<byte> buffer = stackalloc byte[255];
        while (file.ReadByte() is var length and > 0)
        {
            var name = buffer[..length];
            if (file.ReadAtLeast(name, length, false) < length) return;
            var offset = file.Position;
            if (ReadLength(file) is not { } size) return;
            _offsets.TryAdd(Encoding.UTF8.GetString(name), offset);
            file.Position += size;
        }
        // Where a machine lost its power while it was writing, zeros may follow.
        _isIndexed = file.Position == file.Length;
    }

    /// <summary>There is something in it, and it has its end. Whether an entry is good shows when it is read.</summary>
    public bool IsWhole => _isIndexed && _offsets.Count > 0;

    public bool Has(string name) => _offsets.ContainsKey(name);

    /// <summary>The entry's JSON text.</summary>
    /// <exception cref="InvalidDataException">The entry is damaged.</exception>
    public string Read(string name)
    {
        using var file = File.OpenRead(_path);
        file.Position = _offsets[name];
        if (ReadLength(file) is not { } size) throw new InvalidDataException($"{name} in {Path.GetFileName(_path)} ends too early.");
        var packed = new byte[size];
        file.ReadExactly(packed);
        return Encoding.UTF8.GetString(Lzf.Unpack(packed));
    }

    /// <summary>The length word at the current place; none when the file does not hold as many bytes.</summary>
    static int? ReadLength(FileStream file)
    {
        Span<byte> word = stackalloc byte[4];
        if (file.ReadAtLeast(word, 4, false) < 4) return null;
        var length = BinaryPrimitives.ReadInt32LittleEndian(word);
        return length >= 0 && length <= file.Length - file.Position ? length : null;
    }
}

using System.Buffers;
using System.Buffers.Binary;
using System.Text;
using WqKit;

namespace Brisklume;

/// <summary>
/// A configuration pack: named entries, each one LZF block of JSON. Only names and places are kept; an entry is read when
/// it is asked for. What a damaged pack says about its own lengths is held against the file.
/// </summary>
public sealed class ConfigPack
{
    readonly string _path;
    readonly Dictionary<string, (long At, int Size)> _entries = [];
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
            if (ReadLength(file) is not { } size) return;
            _entries.TryAdd(Encoding.UTF8.GetString(name), (file.Position, size));
            file.Position += size;
        }
        // Where a machine lost its power while it was writing, zeros may follow.
        _isIndexed = file.Position == file.Length;
    }

    /// <summary>There is something in it, and it has its end. Whether an entry is good shows when it is read.</summary>
    public bool IsWhole => _isIndexed && _entries.Count > 0;

    public bool Has(string name) => _entries.ContainsKey(name);

    /// <summary>The entry as a new tree.</summary>
    /// <exception cref="InvalidDataException">The entry is damaged.</exception>
    public WqJSONObject? Read(string name)
    {
        var (at, size) = _entries[name];
        var packed = new byte[size];
        using (var file = File.Open(_path, new FileStreamOptions { BufferSize = 0 }))
        {
            file.Position = at;
            file.ReadExactly(packed);
        }
        return Lzf.Unpack(packed, Parse);
    }

    /// <summary>The text is there only while it is read: all tables come at once, and what each leaves behind has to be collected.</summary>
    static WqJSONObject? Parse(ReadOnlySpan<byte> json)
    {
        var text = ArrayPool<char>.Shared.Rent(json.Length);
        try { return WqJSON.Deserialize(text.AsSpan(0, Encoding.UTF8.GetChars(json, text)), omitError: true); }
        finally { ArrayPool<char>.Shared.Return(text); }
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

using System.Buffers;
using Microsoft.Win32.SafeHandles;

namespace Stage;

/// <summary>
/// A file full of assets, as the packer writes it. Opening it reads only its index; every asset is read when it is first
/// asked for. A damaged one is logged and counts as missing, the others stay good.
/// </summary>
/// <remarks>
/// Little-endian: magic number; stored length, full length and checksum of the index; the index, then the blocks that it tells
/// of in the same way. A block is packed by LZF, unless that would not make it smaller.
/// </remarks>
public sealed class Bundle : IAssetSource, IDisposable
{
    public const uint Magic = 0x32424C42; // "BLB2"

    const int HeadSize = 16;

    internal readonly record struct Block(long At, int Stored, int Length, uint Sum);

    sealed record Entry(Block Data, AssetParts Parts);

    readonly SafeFileHandle _file;
    readonly long _size;
    readonly Dictionary<(string Type, string Path), Entry> _entries = [];

    public string File { get; }

    /// <summary>Opens a bundle; one that is missing or damaged throws an <see cref="IOException"/> or <see cref="InvalidDataException"/>.</summary>
    public Bundle(string file)
    {
        File = file;
        _file = System.IO.File.OpenHandle(file, share: FileShare.Read | FileShare.Delete, options: FileOptions.RandomAccess);
        try
        {
            _size = RandomAccess.GetLength(_file);
            ReadIndex();
        }
        catch
        {
            _file.Dispose();
            throw;
        }
    }

    public void Dispose() => _file.Dispose();

    /// <summary>Whether all of it can be read, before anybody relies on it.</summary>
    public bool IsWhole()
    {
        try
        {
            var bytes = new byte[1 << 16];
            foreach (var (data, parts) in _entries.Values)
                foreach (var block in parts.Blobs.SelectMany(static blob => blob.Blocks).Append(data))
                {
                    if (bytes.Length < block.Stored) bytes = new byte[block.Stored];
                    ReadStored(block, bytes.AsSpan(0, block.Stored));
                }
            return true;
        }
        catch (Exception e)
        {
            Log.Error($"{File} is damaged", e);
            return false;
        }
    }

    /// <summary>Everything in it: the type's name and the path.</summary>
    public IEnumerable<(string Type, string Path)> Contents => _entries.Keys;

    void ReadIndex()
    {
        var start = new byte[HeadSize];
        ReadRaw(0, start);
        var head = new AssetReader(File, start);
        if ((uint)head.Int() != Magic) throw new InvalidDataException("This is no bundle of this version.");
        var whole = Known(new(HeadSize, head.Int(), head.Int(), (uint)head.Int()));
        var index = new AssetReader(File, Read(whole));
        var at = whole.At + whole.Stored;
        for (var count = index.Many(); count > 0; count--)
        {
            var key = (index.Text(), index.Text());
            var data = NextBlock(index, ref at);
            var blobs = new Blob[index.Many()];
            for (var i = 0; i < blobs.Length; i++)
            {
                var blocks = new Block[index.Many()];
                for (var b = 0; b < blocks.Length; b++) blocks[b] = NextBlock(index, ref at);
                blobs[i] = new(this, blocks);
            }
            var references = new (string, string)[index.Many()];
            for (var i = 0; i < references.Length; i++) references[i] = (index.Text(), index.Text());
            _entries.Add(key, new(data, new(blobs, references)));
        }
    }

    Block NextBlock(AssetReader index, ref long at)
    {
        var block = Known(new(at, index.Count(), index.Count(), (uint)index.Int()));
        at += block.Stored;
        return block;
    }

    /// <summary>Whoever makes room for a block may rely on its lengths: they are held against the file here.</summary>
    Block Known(Block block) => block.Stored >= 0 && block.Stored <= _size - block.At && block.Length >= 0 && block.Length <= Lzf.LargestLength(block.Stored)
        ? block : throw new InvalidDataException("A length is damaged.");

    public AssetParts? PartsOf(string type, string path) => _entries.GetValueOrDefault((type, path))?.Parts;

    public Task Prepare(string type, string path) => type == nameof(SceneObject) && _entries.TryGetValue((type, path), out var entry)
        ? Background.Run(() => TemplateReader.LearnTypes(new(path, Read(entry.Data))))
        : Task.CompletedTask;

    public object? Load(string path, Type type)
    {
        if (!_entries.TryGetValue((type.Name, path), out var entry)) return null;
        try
        {
            return AssetKinds.Read(type, new(path, Read(entry.Data), entry.Parts.Blobs));
        }
        catch (Exception e)
        {
            Log.Error($"{type.Name} {path} in {File} cannot be read", e);
            return null;
        }
    }

    void ReadRaw(long at, Span<byte> to)
    {
        for (var read = 0; read < to.Length;)
        {
            var more = RandomAccess.Read(_file, to[read..], at + read);
            if (more == 0) throw new InvalidDataException("The file ends too soon.");
            read += more;
        }
    }

    void ReadStored(Block block, Span<byte> to)
    {
        ReadRaw(block.At, to);
        if (Checksum.Of(to) != block.Sum) throw new InvalidDataException("A block is damaged.");
    }

    byte[] Read(Block block)
    {
        var bytes = new byte[block.Length];
        Read(block, bytes);
        return bytes;
    }

    /// <summary>A block that did not get smaller is stored as it was.</summary>
    internal void Read(Block block, Span<byte> to)
    {
        if (block.Stored == block.Length)
        {
            ReadStored(block, to);
            return;
        }
        var rented = ArrayPool<byte>.Shared.Rent(block.Stored);
        try
        {
            var packed = rented.AsSpan(0, block.Stored);
            ReadStored(block, packed);
            if (!Lzf.TryUnpack(packed, to, out var length) || length != block.Length) throw new InvalidDataException("A block has the wrong length.");
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(rented);
        }
    }
}

/// <summary>Large data of an asset, such as pixels or samples, that stays in the file until somebody needs it.</summary>
public sealed class Blob
{
    readonly Bundle _bundle;
    readonly Bundle.Block[] _blocks;

    internal Blob(Bundle bundle, Bundle.Block[] blocks)
    {
        (_bundle, _blocks) = (bundle, blocks);
        foreach (var block in blocks) Length = checked(Length + block.Length);
    }

    public int Length { get; }
    internal IReadOnlyList<Bundle.Block> Blocks => _blocks;

    /// <summary>All that have been prepared since unused ones were last forgotten.</summary>
    static readonly List<Blob> Prepared = [];

    Task<byte[]>? _reading;
    long _preparedAt;
    bool _taken;

    /// <summary>Begins to read it on other threads, for somebody who will soon <see cref="Take"/> it for the first time.</summary>
    internal Task Prepare()
    {
        if (_taken) return Task.CompletedTask;
        if (_reading is { } reading) return reading;
        _preparedAt = Clock.Frame;
        lock (Prepared) Prepared.Add(this);
        return _reading = Background.Run(Read);
    }

    /// <summary>Lets go of what was prepared before that step, but not wanted after all.</summary>
    internal static void ForgetUnused(long step)
    {
        lock (Prepared)
            Prepared.RemoveAll(blob =>
            {
                if (blob._preparedAt < step) Interlocked.Exchange(ref blob._reading, null);
                return blob._reading == null;
            });
    }

    /// <summary>All of it; read now, unless it was prepared. The caller alone holds on to it then.</summary>
    public byte[] Take()
    {
        _taken = true;
        var reading = Interlocked.Exchange(ref _reading, null);
        return reading == null ? Read() : reading.GetAwaiter().GetResult();
    }

    /// <summary>Whoever took it no longer has it, so that reading ahead makes sense again.</summary>
    internal void Forget() => _taken = false;

    byte[] Read()
    {
        var bytes = GC.AllocateUninitializedArray<byte>(Length);
        var starts = new int[_blocks.Length];
        for (var i = 1; i < starts.Length; i++) starts[i] = starts[i - 1] + _blocks[i - 1].Length;
        Parallel.For(0, _blocks.Length, i => _bundle.Read(_blocks[i], bytes.AsSpan(starts[i], _blocks[i].Length)));
        return bytes;
    }
}

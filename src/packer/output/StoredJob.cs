using System.Security.Cryptography;
using System.Text;

namespace Packer;

/// <summary>An asset in the file of the job that made it. Its data is packed already, and copied from there into a bundle.</summary>
/// <param name="Hash">Differs as soon as anything in it does.</param>
sealed record StoredAsset(string Type, string Path, string Place, string Hash, StoredBlock Data, StoredBlock[][] Blobs, Reference[] References);

/// <param name="Name">Of one that is only for a group of players with the group's folder before it: "group1/PropConf".</param>
sealed record StoredEntry(string Name, string Place, string Hash, StoredBlock Json)
{
    /// <summary>0 is for all players.</summary>
    public int Group => Name.IndexOf('/') is > 0 and var end ? int.Parse(Name.AsSpan(Tables.GroupFolder.Length, end - Tables.GroupFolder.Length)) : 0;

    /// <summary>The name by which the game asks for it.</summary>
    public string Table => Name[(Name.IndexOf('/') + 1)..];
}

/// <summary>Packed data in the file of a job. In a bundle it stands as it is, with the same lengths and checksum.</summary>
readonly record struct StoredBlock(long At, int Stored, int Length, uint Sum);

/// <summary>The file of a job does not hold what was written: it must be made anew.</summary>
sealed class DamagedJobException(string file) : IOException($"{file} is damaged.")
{
    public string File => file;
}

/// <summary>
/// What a job has made, kept in a file, with the state of all files that it was made from. While those stay as they are the
/// job need not run again.
/// </summary>
sealed class StoredJob
{
    const int Version = 3, HeadSize = 12;

    /// <summary>Large data is cut into parts of this size, which the game unpacks side by side.</summary>
    const int PartSize = 1 << 20;

    readonly record struct Input(string File, bool Own, long Size, long Time, string Hash);

    public string File { get; }

    public IReadOnlyList<StoredAsset> Assets { get; }
    public IReadOnlyList<StoredEntry> Entries { get; }

    readonly string _code;
    readonly Input[] _inputs;

    /// <summary>What is there from an earlier run, or none.</summary>
    public static StoredJob? Open(string file)
    {
        if (!System.IO.File.Exists(file)) return null;
        try
        {
            using var stream = System.IO.File.OpenRead(file);
            var start = new byte[HeadSize];
            stream.ReadExactly(start);
            var head = new AssetReader(file, start);
            if (head.Int() != Version || head.Int() is var length && (length < 0 || length > stream.Length)) return null;
            var index = new byte[length];
            stream.ReadExactly(index);
            return Checksum.Of(index) == (uint)head.Int() ? new(file, new AssetReader(file, index), HeadSize + length) : null;
        }
        catch (Exception e) when (e is IOException or InvalidDataException or ArgumentException or OverflowException)
        {
            return null;
        }
    }

    StoredJob(string file, AssetReader index, long at)
    {
        File = file;
        _code = index.Text();
        _inputs = Many(() => new Input(index.Text(), index.Bool(), index.Long(), index.Long(), index.Text()));
        Assets = Many(() => new StoredAsset(index.Text(), index.Text(), index.Text(), index.Text(), Block(), Many(() => Many(Block)),
            Many(() => new Reference(index.Text(), index.Text(), index.Text(), index.Count()))));
        Entries = Many(() => new StoredEntry(index.Text(), index.Text(), index.Text(), Block()));

        T[] Many<T>(Func<T> read)
        {
            var items = new T[index.Count()];
            for (var i = 0; i < items.Length; i++) items[i] = read();
            return items;
        }

        StoredBlock Block()
        {
            var block = new StoredBlock(at, index.Count(), index.Count(), (uint)index.Int());
            at += block.Stored;
            return block;
        }
    }

    /// <summary>A block as it is stored, out of this job's open file.</summary>
    public byte[] Read(Stream from, StoredBlock block)
    {
        var bytes = new byte[block.Stored];
        from.Position = block.At;
        return from.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false) == bytes.Length && Checksum.Of(bytes) == block.Sum
            ? bytes : throw new DamagedJobException(File);
    }

    /// <summary>Nothing has changed that the job looked at.</summary>
    public bool IsCurrent(string root, IEnumerable<string> files, string code) =>
        _code == code && files.SequenceEqual(_inputs.Where(i => i.Own).Select(i => i.File)) && _inputs.All(i => IsSame(i, Path.Combine(root, i.File)));

    /// <summary>A file with another date may still say the same, as after a change of branch.</summary>
    static bool IsSame(Input input, string path)
    {
        if (Directory.Exists(path)) return Hash(Source.ReadBytes(path)) == input.Hash;
        var now = new FileInfo(path);
        return now.Exists && now.Length == input.Size && (now.LastWriteTimeUtc.Ticks == input.Time || Hash(Source.ReadBytes(path)) == input.Hash);
    }

    static string Hash(params ReadOnlySpan<byte[]> parts)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var part in parts) hash.AppendData(part);
        return Convert.ToHexString(hash.GetHashAndReset().AsSpan(0, 16));
    }

    public static StoredJob Write(string file, Job job, string code)
    {
        var blocks = new List<byte[]>();
        var results = new DataWriter();
        results.Count(job.Assets.Count);
        foreach (var asset in job.Assets)
        {
            results.Text(asset.Type);
            results.Text(asset.Path);
            results.Text(asset.Place);
            results.Text(Hash([asset.Data, .. asset.Blobs, .. asset.References.Select(r => Encoding.UTF8.GetBytes($"{r.Type} {r.Path}"))]));
            Add(asset.Data);
            results.Count(asset.Blobs.Count);
            foreach (var blob in asset.Blobs)
            {
                results.Count((blob.Length + PartSize - 1) / PartSize);
                for (var at = 0; at < blob.Length; at += PartSize) Add(blob.AsSpan(at, Math.Min(PartSize, blob.Length - at)));
            }
            results.Count(asset.References.Count);
            foreach (var reference in asset.References)
            {
                results.Text(reference.Type);
                results.Text(reference.Path);
                results.Text(reference.File);
                results.Count(reference.Line);
            }
        }
        results.Count(job.Entries.Count);
        foreach (var (name, json, place) in job.Entries)
        {
            results.Text(name);
            results.Text(place);
            results.Text(Hash(json));
            AddBlock(Lzf.Pack(json), json.Length);
        }

        var index = new DataWriter();
        index.Text(code);
        index.Count(job.Files.Count + job.AlsoRead.Count);
        foreach (var source in job.Files.Concat(job.AlsoRead))
        {
            index.Text(source.File);
            index.Bool(job.Files.Contains(source));
            index.Long(source.Bytes.Length);
            index.Long(source.Time);
            index.Text(Hash(source.Bytes));
        }
        index.Append(results);
        SafeFile.Write(file, stream =>
        {
            var head = new DataWriter();
            head.Int(Version);
            head.Int(index.Data.Length);
            head.Int((int)Checksum.Of(index.Data));
            stream.Write(head.Data);
            stream.Write(index.Data);
            foreach (var block in blocks) stream.Write(block);
        });
        return Open(file) ?? throw new IOException($"{file} cannot be read back.");

        void Add(ReadOnlySpan<byte> data) => AddBlock(BundleWriter.Shrink(data), data.Length);

        void AddBlock(byte[] block, int length)
        {
            results.Count(block.Length);
            results.Count(length);
            results.Int((int)Checksum.Of(block));
            blocks.Add(block);
        }
    }
}

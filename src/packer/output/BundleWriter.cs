/*
 * Lays a bundle out as a head of four numbers, an index and the packed blocks, in that order.
 * Write builds the index in memory first, because the head needs its lengths and checksum, and
 * CopyBlocks then copies the blocks out of the job files. The index holds lengths but no
 * positions, so both methods must go through assets, data and blob parts in the same order.
 */
namespace Packer;

/// <summary>Writes assets into a file that <see cref="Bundle"/> reads. Their packed data is copied as it is.</summary>
static class BundleWriter
{
    public static void Write(Stream to, IReadOnlyList<(StoredJob Job, StoredAsset Asset)> assets)
    {
        var index = new DataWriter();
        index.Count(assets.Count);
        foreach (var (_, asset) in assets)
        {
            index.Text(asset.Type);
            index.Text(asset.Path);
            Add(asset.Data);
            index.Count(asset.Blobs.Length);
            foreach (var blob in asset.Blobs)
            {
                index.Count(blob.Length);
                foreach (var part in blob) Add(part);
            }
            index.Count(asset.References.Length);
            foreach (var reference in asset.References)
            {
                index.Text(reference.Type);
                index.Text(reference.Path);
            }
        }

        var full = index.Data;
        var stored = Shrink(full);
        var head = new DataWriter();
        head.Int(unchecked((int)Bundle.Magic));
        head.Int(stored.Length);
        head.Int(full.Length);
        head.Int((int)Checksum.Of(stored));
        to.Write(head.Data);
        to.Write(stored);
        CopyBlocks(to, assets);

        void Add(StoredBlock block)
        {
            index.Count(block.Stored);
            index.Count(block.Length);
            index.Int((int)block.Sum);
        }
    }

    /// <summary>What does not get smaller is stored as it is: the reader tells by the equal lengths.</summary>
    public static byte[] Shrink(ReadOnlySpan<byte> data)
    {
        // If 100 bytes pack to 100 or more, the raw 100 are returned, so a packed result is
        // strictly shorter than its data.
        var packed = Lzf.Pack(data);
        return packed.Length < data.Length ? packed : data.ToArray();
    }

    static void CopyBlocks(Stream to, IReadOnlyList<(StoredJob Job, StoredAsset Asset)> assets)
    {
        var files = new Dictionary<string, FileStream>();
        try
        {
            foreach (var (job, asset) in assets)
            {
                // Several assets may come from one job, so its file is opened once and stays open
                // until the finally block.
                if (!files.TryGetValue(job.File, out var from)) files[job.File] = from = File.OpenRead(job.File);
                // Read throws on a damaged block. Head and index are in the stream by then, so the
                // caller must discard what was written.
                to.Write(job.Read(from, asset.Data));
                foreach (var part in asset.Blobs.SelectMany(b => b)) to.Write(job.Read(from, part));
            }
        }
        finally
        {
            foreach (var file in files.Values) file.Dispose();
        }
    }
}

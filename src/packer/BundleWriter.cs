/*
 * Packs each asset's data by itself and lists it in an index, which comes before all blocks. The
 * file is a head of three numbers, the index, then the blocks. No offsets are stored: a block's
 * place follows from the packed lengths before it, so index and blocks must keep the same order.
 */
namespace Packer;

/// <summary>Writes assets into a file that <see cref="Bundle"/> reads.</summary>
static class BundleWriter
{
    /// <summary>Large data is cut into parts of this size, which are unpacked side by side.</summary>
    const int PartSize = 1 << 20;

    public static void Write(Stream to, IReadOnlyList<MadeAsset> assets)
    {
        var index = new DataWriter();
        var blocks = new List<byte[]>();
        index.Count(assets.Count);
        foreach (var asset in assets)
        {
            index.Text(asset.Type);
            index.Text(asset.Path);
            Add(asset.Data);
            index.Count(asset.Blobs.Count);
            foreach (var blob in asset.Blobs)
            {
                // Rounds up to match the loop below: 2.5 MiB makes 3 parts, and an empty blob 0.
                index.Count((blob.Length + PartSize - 1) / PartSize);
                for (var at = 0; at < blob.Length; at += PartSize) Add(blob.AsSpan(at, Math.Min(PartSize, blob.Length - at)));
            }
            index.Count(asset.References.Count);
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
        to.Write(head.Data);
        to.Write(stored);
        foreach (var block in blocks) to.Write(block);

        void Add(ReadOnlySpan<byte> data)
        {
            var block = Shrink(data);
            index.Count(block.Length);
            index.Count(data.Length);
            blocks.Add(block);
        }
    }

    /// <summary>
    /// Keeps the data as it is unless packing makes it smaller, so equal lengths in the index mark
    /// a block that isn't packed.
    /// </summary>
    static byte[] Shrink(ReadOnlySpan<byte> data)
    {
        var packed = Lzf.Pack(data);
        return packed.Length < data.Length ? packed : data.ToArray();
    }
}

using System.Buffers.Binary;
using System.Text;

namespace Packer;

/// <summary>Writes a configuration pack: entries of a name, a length and an LZF block of JSON, one after the other.</summary>
static class ConfigPack
{
    public static void Write(Stream to, IEnumerable<(StoredJob Job, StoredEntry Entry)> entries)
    {
        Span<byte> length = stackalloc byte[4];
        foreach (var (job, entry) in entries)
        {
            var name = Encoding.UTF8.GetBytes(entry.Table);
            to.WriteByte(checked((byte)name.Length));
            to.Write(name);
            BinaryPrimitives.WriteInt32LittleEndian(length, entry.Json.Stored);
            to.Write(length);
            using var from = File.OpenRead(job.File);
            to.Write(job.Read(from, entry.Json));
        }
    }
}

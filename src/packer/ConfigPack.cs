using System.Buffers.Binary;
using System.Text;

namespace Packer;

/// <summary>Writes a configuration pack: entries of a name, a length and an LZF block of JSON, one after the other.</summary>
static class ConfigPack
{
    public static void Write(Stream to, IEnumerable<(string Name, byte[] Packed)> entries)
    {
        Span<byte> length = stackalloc byte[4];
        foreach (var (name, packed) in entries)
        {
            var bytes = Encoding.UTF8.GetBytes(name);
            to.WriteByte(checked((byte)bytes.Length));
            to.Write(bytes);
            BinaryPrimitives.WriteInt32LittleEndian(length, packed.Length);
            to.Write(length);
            to.Write(packed);
        }
    }
}

using System.Buffers;
using System.Runtime.InteropServices;

namespace Stage;

/// <summary>
/// The small, very fast compression of configuration packs and bundles. Unpacks with the system's liblzf where there is
/// one, and otherwise here.
/// </summary>
public static unsafe class Lzf
{
    const int Window = 1 << 13, LongestMatch = 264, HashBits = 16;

    /// <summary>No block of this size can be longer when it is unpacked.</summary>
    internal static long LargestLength(int packed) => (packed + 1L) * LongestMatch / 3;

    /// <summary>The error number with which the library says that the room is too small.</summary>
    const int TooLarge = 7;

    /// <summary>Whoever unpacks something without knowing its size stops here: only damaged data grows beyond.</summary>
    const int LargestOutput = 256 << 20;

    static readonly delegate* unmanaged<byte*, uint, byte*, uint, uint> Library = FindLibrary();

    static delegate* unmanaged<byte*, uint, byte*, uint, uint> FindLibrary() =>
        NativeLibrary.TryLoad("liblzf.so.1", out var library) && NativeLibrary.TryGetExport(library, "lzf_decompress", out var unpack)
            ? (delegate* unmanaged<byte*, uint, byte*, uint, uint>)unpack : null;

    /// <summary>Unpacks a block whose size is known, or at least bounded. False: it does not fit.</summary>
    public static bool TryUnpack(ReadOnlySpan<byte> packed, Span<byte> to, out int length)
    {
        length = 0;
        if (packed.IsEmpty) return true;
        if (Library != null)
        {
            fixed (byte* from = packed, into = to) length = (int)Library(from, (uint)packed.Length, into, (uint)to.Length);
            if (length > 0) return true;
            if (Marshal.GetLastSystemError() == TooLarge) return false;
        }
        return TryUnpackHere(packed, to, out length);
    }

    /// <summary>Unpacks a block of unknown size.</summary>
    public static byte[] Unpack(ReadOnlySpan<byte> packed) => Unpack(packed, static data => data.ToArray());

    /// <summary>Unpacks a block of unknown size for somebody who only looks at it.</summary>
    public static T Unpack<T>(ReadOnlySpan<byte> packed, Func<ReadOnlySpan<byte>, T> read)
    {
        var largest = Math.Min(LargestLength(packed.Length), LargestOutput);
        for (var size = Math.Min(packed.Length * 4L, largest); ; size = Math.Min(size * 4, largest))
        {
            var to = ArrayPool<byte>.Shared.Rent((int)size);
            try
            {
                if (TryUnpack(packed, to, out var length)) return read(to.AsSpan(0, length));
                if (size == largest) throw Damaged();
            }
            finally { ArrayPool<byte>.Shared.Return(to); }
        }
    }

    static InvalidDataException Damaged() => new("A packed block is damaged.");

    internal static bool TryUnpackHere(ReadOnlySpan<byte> packed, Span<byte> to, out int length)
    {
        int i = 0, o = length = 0;
        while (i < packed.Length)
        {
            int control = packed[i++];
            if (control < 32)
            {
                var run = control + 1;
                if (i + run > packed.Length) throw Damaged();
                if (o + run > to.Length) return false;
                packed.Slice(i, run).CopyTo(to[o..]);
                i += run;
                o += run;
                continue;
            }
            var count = (control >> 5) + 2;
            if (count == 9) count += i < packed.Length ? packed[i++] : throw Damaged();
            if (i >= packed.Length) throw Damaged();
            var distance = ((control & 31) << 8 | packed[i++]) + 1;
            if (distance > o) throw Damaged();
            if (o + count > to.Length) return false;
            if (distance >= count) to.Slice(o - distance, count).CopyTo(to[o..]);
            else
                for (var k = 0; k < count; k++) to[o + k] = to[o + k - distance];
            o += count;
        }
        length = o;
        return true;
    }

    /// <summary>Packs a block. What cannot be made smaller grows by a 32nd part.</summary>
    public static byte[] Pack(ReadOnlySpan<byte> data)
    {
        var packed = new byte[data.Length + data.Length / 32 + 2];
        var seen = new int[1 << HashBits];
        int i = 0, o = 0, literals = 0;
        while (i + 2 < data.Length)
        {
            var hash = (int)((uint)(data[i] << 16 | data[i + 1] << 8 | data[i + 2]) * 2654435761u >> 32 - HashBits);
            var before = seen[hash] - 1;
            seen[hash] = i + 1;
            if (before < 0 || i - before > Window || data[before] != data[i] || data[before + 1] != data[i + 1] || data[before + 2] != data[i + 2])
            {
                i++;
                literals++;
                continue;
            }
            WriteLiterals(data.Slice(i - literals, literals), packed, ref o);
            literals = 0;
            var most = Math.Min(LongestMatch, data.Length - i);
            var count = 3 + data.Slice(before + 3, most - 3).CommonPrefixLength(data.Slice(i + 3, most - 3));
            var distance = i - before - 1;
            if (count < 9) packed[o++] = (byte)(count - 2 << 5 | distance >> 8);
            else
            {
                packed[o++] = (byte)(7 << 5 | distance >> 8);
                packed[o++] = (byte)(count - 9);
            }
            packed[o++] = (byte)distance;
            i += count;
        }
        WriteLiterals(data[(i - literals)..], packed, ref o);
        return packed.AsSpan(0, o).ToArray();
    }

    static void WriteLiterals(ReadOnlySpan<byte> literals, byte[] packed, ref int o)
    {
        while (!literals.IsEmpty)
        {
            var run = Math.Min(32, literals.Length);
            packed[o++] = (byte)(run - 1);
            literals[..run].CopyTo(packed.AsSpan(o));
            o += run;
            literals = literals[run..];
        }
    }
}

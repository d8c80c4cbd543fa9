/*
 * Packs and unpacks samples from empty to 300,000 bytes, both into a new array and into a given
 * one, then feeds hand-made packs, whole and damaged.
 */
using System.Text;

public class LzfTests
{
    public static TheoryData<byte[]> Samples() => new(
        [],
        [7],
        Encoding.ASCII.GetBytes(string.Concat(Enumerable.Repeat("fall, land and break; ", 500))),
        new byte[300_000],
        [.. Enumerable.Range(0, 40_000).Select(i => (byte)(i * i >> 7 ^ i % 13))]);

    [Theory, MemberData(nameof(Samples))]
    public void What_is_packed_comes_back(byte[] data)
    {
        var packed = Lzf.Pack(data);
        Assert.Equal(data, Lzf.Unpack(packed));

        var here = new byte[data.Length];
        Assert.True(Lzf.TryUnpackHere(packed, here, out var length));
        Assert.Equal(data, here[..length]);
        if (data.Length > 1) Assert.False(Lzf.TryUnpack(packed, new byte[data.Length - 1], out _));
    }

    /// <summary>A literal run, a reference and a long reference, byte by byte: packs come from other tools, too.</summary>
    [Fact]
    public void Reads_the_common_format()
    {
        // 2 announces three literal bytes. 1 << 5 copies 1 + 2 bytes from 2 + 1 back: "abc". 7 <<
        // 5 with 1 copies 7 + 1 + 2 = 10 from one back: "c" ten times.
        byte[] packed = [2, (byte)'a', (byte)'b', (byte)'c', 1 << 5, 2, 7 << 5, 1, 0];
        Assert.Equal("abcabc" + new string('c', 10), Encoding.ASCII.GetString(Lzf.Unpack(packed)));
    }

    [Fact]
    public void Damage_is_told()
    {
        // A literal run cut short, a reference to before the start, and a long reference without
        // its last bytes.
        foreach (byte[] packed in new byte[][] { [5, 1], [1 << 5, 9], [0, 65, 7 << 5] })
        {
            Assert.Throws<InvalidDataException>(() => Lzf.Unpack(packed));
            Assert.Throws<InvalidDataException>(() => Lzf.TryUnpackHere(packed, new byte[100], out _));
        }
    }
}

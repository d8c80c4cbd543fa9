/*
 * Enciphers bytes or texts under a key and restores them, with Base64 forms for both ways. The
 * overloads turn texts into bytes and end in the pair that takes two byte arrays. That pair packs
 * the data into words, runs the rounds on them in place and unpacks the result. Both directions
 * must agree on key padding, round count and word order, so a change to one needs its mirror in
 * the other.
 */
using System.Runtime.InteropServices;
using System.Text;

namespace WqKit;

/// <summary>
/// The XXTEA block cipher. The data goes into little-endian words with its length behind it, so that a wrong key or
/// damaged data is noticed in nearly all cases; empty data stays empty.
/// </summary>
public static class WqXXTea
{
    const uint delta = 0x9E3779B9;

    /// <summary>
    /// Bytes that are no valid UTF-8 become replacement characters when decoded; they raise
    /// nothing.
    /// </summary>
    static readonly UTF8Encoding utf8 = new(false);

    public static byte[] Encrypt(byte[] data, byte[] key)
    {
        // The caller gets its own array back here, not a copy.
        if (data.Length == 0) return data;
        var words = ToUInt32Array(data, true);
        Encrypt(words, ToUInt32Array(FixKey(key), false));
        return ToByteArray(words, false)!;
    }

    public static byte[] Encrypt(string data, byte[] key) => Encrypt(utf8.GetBytes(data), key);
    public static byte[] Encrypt(byte[] data, string key) => Encrypt(data, utf8.GetBytes(key));
    public static byte[] Encrypt(string data, string key) => Encrypt(utf8.GetBytes(data), utf8.GetBytes(key));

    public static string EncryptToBase64String(byte[] data, byte[] key) => Convert.ToBase64String(Encrypt(data, key));
    public static string EncryptToBase64String(string data, byte[] key) => Convert.ToBase64String(Encrypt(data, key));
    public static string EncryptToBase64String(byte[] data, string key) => Convert.ToBase64String(Encrypt(data, key));
    public static string EncryptToBase64String(string data, string key) => Convert.ToBase64String(Encrypt(data, key));

    /// <summary>None when the key is wrong or the data damaged.</summary>
    public static byte[]? Decrypt(byte[] data, byte[] key)
    {
        if (data.Length == 0) return data;
        var words = ToUInt32Array(data, false);
        Decrypt(words, ToUInt32Array(FixKey(key), false));
        return ToByteArray(words, true);
    }

    public static byte[]? Decrypt(byte[] data, string key) => Decrypt(data, utf8.GetBytes(key));

    public static string? DecryptToString(byte[] data, byte[] key) => Decrypt(data, key) is { } bytes ? utf8.GetString(bytes) : null;
    public static string? DecryptToString(byte[] data, string key) => DecryptToString(data, utf8.GetBytes(key));

    /// <summary>None also when the text is no Base64.</summary>
    public static byte[]? DecryptBase64String(string data, byte[] key)
    {
        // Room for the largest possible result, as four characters hold at most three bytes; only
        // the part really written is deciphered.
        var bytes = new byte[data.Length * 3 / 4 + 3];
        return Convert.TryFromBase64String(data, bytes, out var length) ? Decrypt(bytes[..length], key) : null;
    }

    public static byte[]? DecryptBase64String(string data, string key) => DecryptBase64String(data, utf8.GetBytes(key));

    public static string? DecryptBase64StringToString(string data, byte[] key) => DecryptBase64String(data, key) is { } bytes ? utf8.GetString(bytes) : null;
    public static string? DecryptBase64StringToString(string data, string key) => DecryptBase64StringToString(data, utf8.GetBytes(key));

    /// <summary>
    /// Mixes a word's neighbours, y after it and z before it, with one of four key words; the index
    /// (p &amp; 3) ^ e stays within 0 to 3, so k needs four words.
    /// </summary>
    static uint MX(uint sum, uint y, uint z, int p, uint e, uint[] k) =>
        (((z >> 5) ^ (y << 2)) + ((y >> 3) ^ (z << 4))) ^ ((sum ^ y) + (k[(p & 3) ^ e] ^ z));

    /// <summary>Enciphers a block of at least two words in place.</summary>
    internal static void Encrypt(uint[] v, uint[] k)
    {
        var last = v.Length - 1;
        if (last < 1) return;
        var z = v[last];
        uint sum = 0;
        // Short blocks get more rounds: 2 words take 32, 3 take 23, and from 53 words on it is 6.
        for (var rounds = 6 + 52 / v.Length; rounds > 0; rounds--)
        {
            sum += delta;
            var e = sum >> 2 & 3;
            // z carries the word just enciphered, while v[p + 1] is still the old one; Decrypt
            // relies on exactly this order.
            for (var p = 0; p < last; p++) z = v[p] += MX(sum, v[p + 1], z, p, e, k);
            z = v[last] += MX(sum, v[0], z, last, e, k);
        }
    }

    internal static void Decrypt(uint[] v, uint[] k)
    {
        var last = v.Length - 1;
        if (last < 1) return;
        var y = v[0];
        // Starts at the sum that Encrypt ended with, wrapped to 32 bits, and takes its steps back
        // until 0.
        for (var sum = (uint)(6 + 52 / v.Length) * delta; sum != 0; sum -= delta)
        {
            var e = sum >> 2 & 3;
            // Runs from the last word down, so that v[p - 1] is still enciphered and y already
            // restored, the same neighbours that Encrypt saw.
            for (var p = last; p > 0; p--) y = v[p] -= MX(sum, y, v[p - 1], p, e, k);
            y = v[0] -= MX(sum, y, v[last], 0, e, k);
        }
    }

    /// <summary>A key has 16 bytes: a shorter one is filled up with zeros, a longer one cut.</summary>
    static byte[] FixKey(byte[] key)
    {
        var fixedKey = new byte[16];
        key.AsSpan(0, Math.Min(key.Length, 16)).CopyTo(fixedKey);
        return fixedKey;
    }

    static uint[] ToUInt32Array(byte[] data, bool includeLength)
    {
        // Rounds up to whole words, the spare bytes staying zero: 5 bytes fill 2 words, and a
        // third holds the 5 if the length is included.
        var count = (data.Length + 3) / 4;
        var words = new uint[includeLength ? count + 1 : count];
        data.CopyTo(MemoryMarshal.AsBytes(words.AsSpan()));
        if (includeLength) words[count] = (uint)data.Length;
        return words;
    }

    static byte[]? ToByteArray(uint[] words, bool includesLength)
    {
        var length = words.Length * 4;
        if (includesLength)
        {
            var room = length - 4;
            length = (int)words[^1];
            // Only lengths that would have filled this many words pass: with 8 bytes of room, 5 to
            // 8. A huge last word turns negative in the cast and fails too.
            if (length < Math.Max(0, room - 3) || length > room) return null;
        }
        return MemoryMarshal.AsBytes(words.AsSpan())[..length].ToArray();
    }
}

using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;

namespace Stage;

/// <summary>Reads one asset as the packer wrote it, part by part in the same order. Damaged data ends in an exception.</summary>
public sealed class AssetReader(string path, byte[] data, Blob[]? blobs = null)
{
    int _at, _counted;

    /// <summary>The path of the asset that is being read.</summary>
    public string Path => path;

    public byte Byte() => Take(1)[0];
    public bool Bool() => Byte() != 0;
    public int Int() => MemoryMarshal.Read<int>(Take(4));
    public long Long() => MemoryMarshal.Read<long>(Take(8));
    public double Double() => MemoryMarshal.Read<double>(Take(8));
    public float Float() => MemoryMarshal.Read<float>(Take(4));
    public Vector2 Vector2() => MemoryMarshal.Read<Vector2>(Take(8));
    public Vector3 Vector3() => MemoryMarshal.Read<Vector3>(Take(12));
    public Vector4 Vector4() => MemoryMarshal.Read<Vector4>(Take(16));
    public Color Color() => MemoryMarshal.Read<Color>(Take(16));

    /// <summary>A number that is mostly small: 1 to 5 bytes.</summary>
    public int Count()
    {
        var value = 0;
        for (var shift = 0; shift < 35; shift += 7)
        {
            var part = Byte();
            value |= (part & 127) << shift;
            if (part < 128 && value >= 0) return value;
        }
        throw new InvalidDataException("A number is damaged.");
    }

    /// <summary>
    /// How many things follow. Each begins with a byte of its own, so all that are ever counted can't be more than there are bytes:
    /// a damaged number must not take all memory, nor must a thousand of them.
    /// </summary>
    public int Many()
    {
        var count = Count();
        if (count > data.Length - _counted) throw new InvalidDataException("A number is damaged.");
        _counted += count;
        return count;
    }

    public string Text() => Encoding.UTF8.GetString(Take(Count()));

    /// <summary>Many numbers or plain structs at once.</summary>
    public T[] Array<T>() where T : unmanaged => MemoryMarshal.Cast<byte, T>(Take(Count())).ToArray();

    /// <summary>Another asset, written as its path; loaded now.</summary>
    public T? Asset<T>() where T : class => Text() is { Length: > 0 } other ? Assets.Find<T>(other) : null;

    /// <summary>The same, where nothing works without it.</summary>
    public T Needed<T>() where T : class => Asset<T>() ?? throw new InvalidDataException($"It needs a {typeof(T).Name} that is missing.");

    /// <summary>Large data that is stored apart and read later.</summary>
    public Blob Blob() => blobs![Count()];

    ReadOnlySpan<byte> Take(int count)
    {
        if (count < 0 || count > data.Length - _at) throw new InvalidDataException("The data ends too soon.");
        _at += count;
        return data.AsSpan(_at - count, count);
    }
}

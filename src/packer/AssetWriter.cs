using System.Runtime.InteropServices;
using System.Text;

namespace Packer;

/// <summary>Writes numbers and texts; each method has its twin in <see cref="AssetReader"/>.</summary>
class DataWriter
{
    readonly MemoryStream _data = new();

    public byte[] Data => _data.ToArray();

    public void Append(DataWriter other) => other._data.WriteTo(_data);

    public void Byte(byte value) => _data.WriteByte(value);
    public void Bool(bool value) => Byte(value ? (byte)1 : (byte)0);
    public void Int(int value) => Raw(value);
    public void Long(long value) => Raw(value);
    public void Double(double value) => Raw(value);
    public void Float(float value) => Raw(value);
    public void Vector2(Vector2 value) => Raw(value);
    public void Vector3(Vector3 value) => Raw(value);
    public void Vector4(Vector4 value) => Raw(value);
    public void Color(Color value) => Raw(value);

    void Raw<T>(T value) where T : unmanaged => _data.Write(MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in value)));

    public void Count(int value)
    {
        for (var left = (uint)value; ; left >>= 7)
        {
            if (left < 128)
            {
                Byte((byte)left);
                return;
            }
            Byte((byte)(left | 128));
        }
    }

    public void Text(string value)
    {
        var bytes = Encoding.UTF8.GetBytes(value);
        Count(bytes.Length);
        _data.Write(bytes);
    }

    public void Array<T>(ReadOnlySpan<T> values) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(values);
        Count(bytes.Length);
        _data.Write(bytes);
    }
}

/// <summary>Writes one asset, which is complete when the writer is disposed.</summary>
sealed class AssetWriter(Job job, string type, string path, Node at) : DataWriter, IDisposable
{
    readonly List<Reference> _references = [];
    readonly List<byte[]> _blobs = [];

    /// <summary>Another asset by its path, which must exist; the node tells where the author wrote it. Empty for none.</summary>
    public void Asset<T>(string other, Node at) => Asset(typeof(T), other, at);

    public void Asset(Type type, string other, Node at)
    {
        other = AssetPath.Normal(other);
        if (other != "") _references.Add(new(type.Name, other, at.File, at.Line));
        Text(other);
    }

    /// <summary>Large data that the game reads only when it needs it: pixels, samples.</summary>
    public void Blob(byte[] data)
    {
        Count(_blobs.Count);
        _blobs.Add(data);
    }

    public void Dispose() => job.Assets.Add(new(type, path, at.Place, Data, _blobs, _references));
}

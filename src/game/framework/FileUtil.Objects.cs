using System.Formats.Nrbf;
using System.Runtime.Serialization;
using System.Text;

namespace WqKit;

/// <summary>
/// Files that hold one serialised object. The format can name any type; only a text or a list of texts is ever read, and
/// everything else counts as unreadable.
/// </summary>
public static partial class FileUtil
{
    const string TextList = "System.Collections.Generic.List`1[[System.String, mscorlib, Version=4.0.0.0, Culture=neutral, PublicKeyToken=b77a5c561934e089]]";

    public static bool SafeBinaryFormatterWrite(string path, object value) => SafeWrite(path, file => Serialize(file, value));

    public static bool WriteObject(string path, object value) => Try("Writing", path, () =>
    {
        using var file = File.Create(path);
        Serialize(file, value);
    });

    /// <summary>The text of the file; a side file that can be read wins.</summary>
    public static string? SafeBinartFormatterReadText(string path) => ReadNewest<string>(path, out _);

    /// <summary>The list of the file; a side file that can be read wins. Empty when there is none.</summary>
    public static List<T> SafeBinartFormatterReadList<T>(string path) => SafeBinartFormatterReadList<T>(path, out _);

    /// <summary>The same for whoever would overwrite the file: tells one that is missing from one that can't be read.</summary>
    public static List<T> SafeBinartFormatterReadList<T>(string path, out FileReadResult result) => ReadNewest<List<T>>(path, out result) ?? [];

    static T? ReadNewest<T>(string path, out FileReadResult result) where T : class
    {
        if (ReadObject(SideFile(path), out var side) is T newer)
        {
            result = FileReadResult.Read;
            return newer;
        }
        var found = ReadObject(path, out result);
        if (found is T value) return value;
        if (found != null || side == FileReadResult.Unreadable) result = FileReadResult.Unreadable;
        return null;
    }

    public static object? ReadObject(string path) => ReadObject(path, out _);

    /// <summary>None for an empty file, too: a write that was cut short leaves one.</summary>
    static object? ReadObject(string path, out FileReadResult result)
    {
        object? value = null;
        if (Read(path, out result) is { Length: > 0 } bytes && !Try("Reading", path, () => value = Deserialize(bytes))) result = FileReadResult.Unreadable;
        return value;
    }

    static object Deserialize(byte[] bytes)
    {
        try
        {
            switch (NrbfDecoder.Decode(new MemoryStream(bytes)))
            {
                case PrimitiveTypeRecord<string> text: return text.Value;
                case ClassRecord list when list.TypeNameMatches(typeof(List<string>)):
                    var items = (SZArrayRecord<string>)list.GetArrayRecord("_items")!;
                    // A few bytes can claim to be a billion empty places.
                    if (items.Length > bytes.Length) throw new InvalidDataException("it is damaged");
                    return items.GetArray().Take(list.GetInt32("_size")).Select(text => text ?? "").ToList();
                case var other: throw new InvalidDataException($"it holds a {other.TypeName.FullName}");
            }
        }
        catch (Exception e) when (e is SerializationException or InvalidCastException or KeyNotFoundException or DecoderFallbackException or
                                       OverflowException or FormatException or NullReferenceException or OutOfMemoryException)
        {
            throw new InvalidDataException("it is damaged: " + e.Message, e);
        }
    }

    static void Serialize(Stream file, object value)
    {
        using var to = new BinaryWriter(file, utf8NoBOM, leaveOpen: true);
        to.Write((byte)SerializationRecordType.SerializedStreamHeader);
        to.Write(1); // the root's id
        to.Write(-1);
        to.Write(1); // version 1.0
        to.Write(0);
        if (value is string root) WriteText(to, 1, root);
        else WriteList(to, value as IReadOnlyList<string> ?? throw new ArgumentException($"A {value.GetType().Name} is neither a text nor a list of texts."));
        to.Write((byte)SerializationRecordType.MessageEnd);
    }

    static void WriteText(BinaryWriter to, int id, string text)
    {
        to.Write((byte)SerializationRecordType.BinaryObjectString);
        to.Write(id);
        to.Write(text);
    }

    static void WriteList(BinaryWriter to, IReadOnlyList<string> list)
    {
        const byte texts = 6, primitive = 0, integer = 8;
        to.Write((byte)SerializationRecordType.SystemClassWithMembersAndTypes);
        to.Write(1);
        to.Write(TextList);
        to.Write(3);
        foreach (var member in (ReadOnlySpan<string>)["_items", "_size", "_version"]) to.Write(member);
        to.Write([texts, primitive, primitive, integer, integer]);
        to.Write((byte)SerializationRecordType.MemberReference);
        to.Write(2);
        to.Write(list.Count);
        to.Write(0); // how often the list was changed
        to.Write((byte)SerializationRecordType.ArraySingleString);
        to.Write(2);
        to.Write(list.Count);
        for (var i = 0; i < list.Count; i++) WriteText(to, 3 + i, list[i]);
    }
}

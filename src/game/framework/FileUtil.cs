using System.Globalization;
using System.Text;

namespace WqKit;

/// <summary>What came of reading a file.</summary>
public enum FileReadResult { Read, Missing, Unreadable }

/// <summary>
/// Every file that the game keeps passes through here. A safe write leaves either the old file or the new one, whole, at
/// any moment; failures are logged and come back as results.
/// </summary>
public static partial class FileUtil
{
    static readonly UTF8Encoding utf8NoBOM = new(false);
    static readonly string[] SizeSuffixes = ["Bytes", "KB", "MB", "GB", "TB", "PB", "EB", "ZB", "YB"];

    /// <summary>Told the path of a file that is safe on the disk, before anything else happens.</summary>
    internal static event Action<string>? Written;

    /// <summary>What is written first, and then takes the place of the file.</summary>
    internal static string SideFile(string path) => path + "_temp";

    public static bool SafeWriteAllBytes(string path, byte[] bytes) => SafeWrite(path, file => file.Write(bytes));

    public static bool SafeWriteAllText(string path, string text) => SafeWriteAllBytes(path, utf8NoBOM.GetBytes(text));

    /// <summary>Writes beside the file first; only what has reached the disk takes its place, in one step.</summary>
    static bool SafeWrite(string path, Action<FileStream> write) => Try("Writing", path, () =>
    {
        var side = SideFile(path);
        // A first write that was cut short has left the only copy there is.
        if (File.Exists(side) && !File.Exists(path)) Patience.With(path, () => File.Move(side, path));
        try
        {
            using var file = File.Create(side);
            write(file);
            file.Flush(flushToDisk: true);
        }
        catch
        {
            // What little a full disk had room for must not pass for the only copy later on.
            File.Delete(side);
            throw;
        }
        Patience.With(path, () => File.Move(side, path, overwrite: true));
        Written?.Invoke(path);
    });

    /// <summary>The file's bytes, or those of its side file when only that one exists; none when neither can be read.</summary>
    public static byte[]? SafeReadAllBytes(string path) => SafeReadAllBytes(path, out _);

    /// <summary>The same for whoever would overwrite the file: tells one that is missing from one that can't be read.</summary>
    public static byte[]? SafeReadAllBytes(string path, out FileReadResult result)
    {
        var bytes = Read(path, out result);
        return result == FileReadResult.Missing ? Read(SideFile(path), out result) : bytes;
    }

    public static string? SafeReadAllText(string path) => SafeReadAllText(path, out _);

    public static string? SafeReadAllText(string path, out FileReadResult result) =>
        SafeReadAllBytes(path, out result) is { } bytes ? new StreamReader(new MemoryStream(bytes), utf8NoBOM).ReadToEnd() : null;

    /// <summary>Asks by opening the file: from outside of a closed folder, a file in it seems to be missing.</summary>
    static byte[]? Read(string path, out FileReadResult result)
    {
        byte[]? bytes = null;
        var tried = Try("Reading", path, () =>
        {
            try { Patience.With(path, () => bytes = File.ReadAllBytes(path)); }
            catch (Exception e) when (e is FileNotFoundException or DirectoryNotFoundException) { }
        });
        result = bytes != null ? FileReadResult.Read : tried ? FileReadResult.Missing : FileReadResult.Unreadable;
        return bytes;
    }

    public static byte[]? ReadAllBytes(string path) => Read(path, out _);

    public static bool WriteAllBytes(string path, byte[] bytes) => Try("Writing", path, () => File.WriteAllBytes(path, bytes));

    public static string? ReadAllText(string path, Encoding? encoding = null) => ReadAllBytes(path) is { } bytes ? ByteArrToString(bytes, encoding) : null;

    public static bool WriteAllText(string path, string text, Encoding? encoding = null) => WriteAllBytes(path, StringToByteArr(text, encoding));

    public static string ByteArrToString(byte[] bytes, Encoding? encoding = null) => (encoding ?? utf8NoBOM).GetString(bytes);
    public static byte[] StringToByteArr(string text, Encoding? encoding = null) => (encoding ?? utf8NoBOM).GetBytes(text);

    /// <summary>Gives a file or folder another name in the same place.</summary>
    public static bool RenameFile(string path, string newName)
    {
        var target = Path.Combine(Path.GetDirectoryName(Path.TrimEndingDirectorySeparator(path)) ?? "", newName);
        if (File.Exists(path)) return Try("Renaming", path, () => File.Move(path, target));
        return Directory.Exists(path) && Try("Renaming", path, () => Directory.Move(path, target));
    }

    /// <summary>
    /// Copies a folder with all below it. With <paramref name="sync"/> whatever the source doesn't have is deleted from the
    /// destination, but for the ".meta" files of what stays when these are skipped.
    /// </summary>
    public static void CopyDirectory(string source, string destination, string pattern, bool skipMeta, bool sync)
    {
        if (source == destination || !Directory.Exists(source)) return;
        var (from, to) = (Path.TrimEndingDirectorySeparator(Path.GetFullPath(source)), Path.TrimEndingDirectorySeparator(Path.GetFullPath(destination)));
        if (to == from || IsWithin(to, from) || sync && IsWithin(from, to))
            throw new ArgumentException($"{source} and {destination} lie within each other.", nameof(destination));

        var kept = new HashSet<string>();
        Directory.CreateDirectory(to);
        foreach (var folder in Directory.GetDirectories(from, "*", SearchOption.AllDirectories))
            kept.Add(Directory.CreateDirectory(Target(folder)).FullName);
        foreach (var file in Directory.GetFiles(from, pattern, SearchOption.AllDirectories))
        {
            if (skipMeta && file.EndsWith(".meta", StringComparison.Ordinal)) continue;
            File.Copy(file, Target(file), overwrite: true);
            kept.Add(Target(file));
        }
        if (!sync) return;
        foreach (var folder in Directory.GetDirectories(to, "*", SearchOption.AllDirectories))
            if (!kept.Contains(folder) && Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        foreach (var file in Directory.GetFiles(to, "*", SearchOption.AllDirectories))
            if (!kept.Contains(file) && !(skipMeta && file.EndsWith(".meta", StringComparison.Ordinal) && kept.Contains(file[..^5]))) File.Delete(file);

        static bool IsWithin(string inner, string outer) => inner.StartsWith(outer + Path.DirectorySeparatorChar, StringComparison.Ordinal);
        string Target(string path) => Path.Combine(to, Path.GetRelativePath(from, path));
    }

    /// <summary>A size with its unit: "1.5 KB".</summary>
    public static string SizeSuffix(long value, int decimalPlaces = 1)
    {
        if (value < 0) return "-" + SizeSuffix(value == long.MinValue ? long.MaxValue : -value);
        var (size, unit) = ((decimal)value, 0);
        while (Math.Round(size, decimalPlaces) >= 1000)
        {
            size /= 1024;
            unit++;
        }
        return size.ToString("N" + decimalPlaces, CultureInfo.InvariantCulture) + " " + SizeSuffixes[unit];
    }

    public static bool FileEquals(string a, string b) =>
        File.Exists(a) && File.Exists(b) && new FileInfo(a).Length == new FileInfo(b).Length && File.ReadAllBytes(a).AsSpan().SequenceEqual(File.ReadAllBytes(b));

    static bool Try(string doing, string path, Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or NotSupportedException or ArgumentException or InvalidDataException)
        {
            Stage.Log.Error($"{doing} {path}", e);
            return false;
        }
    }
}

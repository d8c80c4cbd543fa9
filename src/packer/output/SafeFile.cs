namespace Packer;

/// <summary>Writes files that are either the old one or the whole new one, at any moment.</summary>
static class SafeFile
{
    /// <summary>Ending of what is not finished. After a run that was killed such files lie about, until the next one removes them.</summary>
    public const string Unfinished = ".unfinished";

    public static void Write(string file, Action<Stream> write)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using (var stream = new FileStream(file + Unfinished, FileMode.Create, FileAccess.Write, FileShare.None, 1 << 16)) write(stream);
        Patience.With(file, () => File.Move(file + Unfinished, file, overwrite: true));
    }
}

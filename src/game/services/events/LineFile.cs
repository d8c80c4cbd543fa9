using System.Text;

namespace Brisklume;

/// <summary>Lines of text in the data folder. When the file is full it becomes the old one, so both never take more than twice its size. It may fail, but never the game.</summary>
sealed class LineFile(string name)
{
    const int Longest = 1 << 18;

    static readonly string Home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    readonly string _path = Path.Combine(Folders.Data, name);

    public void Begin() => Try(() => File.Delete(_path));

    public void Write(string lines) => Try(() =>
    {
        if (File.Exists(_path) && new FileInfo(_path).Length > Longest) File.Move(_path, Path.ChangeExtension(_path, "old" + Path.GetExtension(_path)), overwrite: true);
        // Folders are often called after whom they belong to.
        File.AppendAllText(_path, Home.Length > 1 ? lines.Replace(Home, "~", StringComparison.OrdinalIgnoreCase) : lines, new UTF8Encoding(false));
    });

    /// <summary>Nothing is logged: the log may be what is written here.</summary>
    static void Try(Action action)
    {
        try { action(); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
    }
}

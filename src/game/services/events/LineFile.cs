using System.Text;
using WqKit;

namespace Brisklume;

/// <summary>Lines of text in the data folder. When the file is full it becomes the old one, so both never take more than twice its size. It may fail, but never the game.</summary>
sealed class LineFile(string name)
{
    const int Longest = 1 << 18;

    /// <summary>Folders are often called after whom they belong to. In JSON their names may be written in another way.</summary>
    readonly string[] _homes = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile) is { Length: > 1 } home ? [home, WqJSON.Serialize(home, true)[1..^1]] : [];

    readonly string _path = Folders.Data + name;

    string OldPath => Path.ChangeExtension(_path, "old" + Path.GetExtension(_path));

    public void Begin() => Try(() => File.Delete(_path));

    public void Write(string lines) => Try(() =>
    {
        if (File.Exists(_path) && new FileInfo(_path).Length > Longest) File.Move(_path, OldPath, overwrite: true);
        foreach (var home in _homes) lines = lines.Replace(home, "~", StringComparison.OrdinalIgnoreCase);
        File.AppendAllText(_path, lines, new UTF8Encoding(false));
    });

    /// <summary>All that is still there, the oldest first.</summary>
    public List<string> Read()
    {
        var lines = new List<string>();
        foreach (var path in new[] { OldPath, _path })
            Try(() =>
            {
                if (File.Exists(path)) lines.AddRange(File.ReadLines(path));
            });
        return lines;
    }

    /// <summary>Nothing is logged: the log may be what is written here.</summary>
    static void Try(Action action)
    {
        try { action(); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
    }
}

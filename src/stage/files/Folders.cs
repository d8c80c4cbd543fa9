namespace Stage;

/// <summary>The two places that the game knows on disk. Tests and tools may move both.</summary>
public static class Folders
{
    /// <summary>Saves, preferences and caches of this player.</summary>
    public static string Data
    {
        get => field ??= Directory.CreateDirectory(WantedData).FullName;
        set => field = Directory.CreateDirectory(value).FullName;
    }

    /// <summary>Where that folder belongs, even if nobody can make it.</summary>
    public static string WantedData => Environment.GetEnvironmentVariable("BRISKLUME_DATA") is { Length: > 0 } moved
        ? Path.GetFullPath(moved)
        : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Brisklume");

    /// <summary>What ships with the game and is never written: beside the program or, in a build tree, in a folder above it.</summary>
    public static string Content
    {
        get => field ??= FindContent();
        set;
    }

    static string FindContent()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            var content = Path.Combine(folder.FullName, "content");
            if (File.Exists(Path.Combine(content, "config0.dat"))) return content;
        }
        return Path.Combine(AppContext.BaseDirectory, "content");
    }
}

using WqKit;

namespace Packer;

/// <summary>Something is wrong in a content file. The message begins with file and line, as editors and build tools expect it.</summary>
sealed class ContentException(string file, int line, string message) : Exception($"{file}({line}): error : {message}");

/// <summary>A file that people wrote.</summary>
sealed class Source(string root, string file)
{
    /// <summary>From the folder content/, with slashes.</summary>
    public string File => file;

    public string FullPath => Path.Combine(root, file);

    /// <summary>Without the kind's folder and without extension: "Level/Elements/SpineBrick" for skeletons/Level/Elements/SpineBrick.yaml.</summary>
    public string Name => Path.ChangeExtension(file, null)[(file.IndexOf('/') + 1)..];

    public byte[] Bytes => field ??= Read();

    /// <summary>When it was last changed, before it was read.</summary>
    public long Time { get; private set; }

    byte[] Read()
    {
        Time = System.IO.File.GetLastWriteTimeUtc(FullPath).Ticks;
        return ReadBytes(FullPath);
    }

    /// <summary>Of a folder the names of what somebody has written there.</summary>
    public static byte[] ReadBytes(string path) => Directory.Exists(path)
        ? System.Text.Encoding.UTF8.GetBytes(string.Join('\n', Find(path).Select(Path.GetFileName).Order(StringComparer.Ordinal))) : System.IO.File.ReadAllBytes(path);

    /// <summary>What somebody has written in a folder. Editors keep other files beside those that are open; where these have the same extension their names begin with a dot.</summary>
    public static IEnumerable<string> Find(string folder, string extension = ".yaml", bool below = false) =>
        Directory.EnumerateFiles(folder, "*" + extension, below ? SearchOption.AllDirectories : SearchOption.TopDirectoryOnly)
            .Where(file => !file[folder.Length..].Contains($"{Path.DirectorySeparatorChar}."));

    /// <summary>The file as YAML.</summary>
    public Node Yaml => field ??= Node.Read(FullPath, Bytes);

    public ContentException Error(int line, string message) => new(FullPath, line, message);
}

/// <summary>An asset as it goes into a bundle.</summary>
sealed record MadeAsset(string Type, string Path, string Place, byte[] Data, List<byte[]> Blobs, List<Reference> References);

/// <summary>That an asset needs another one. The other must exist; else the error tells this place.</summary>
readonly record struct Reference(string Type, string Path, string File, int Line);

/// <summary>One piece of work of a <see cref="Kind"/>: its files go in, assets and table entries come out.</summary>
sealed class Job(string root, IReadOnlyList<Source> files)
{
    /// <summary>The files of this job, sorted; mostly one.</summary>
    public IReadOnlyList<Source> Files => files;

    internal readonly List<MadeAsset> Assets = [];
    internal readonly List<(string Name, byte[] Json, string Place)> Entries = [];
    internal readonly List<string> Errors = [];
    internal readonly List<string> Notes = [];
    internal readonly List<Source> AlsoRead = [];

    /// <summary>Another file of content/ that the result depends on.</summary>
    public Source Read(string file)
    {
        var source = new Source(root, file);
        AlsoRead.Add(source);
        return source;
    }

    /// <summary>All files of a folder of content/, which the result depends on, as on which there are.</summary>
    public List<Source> ReadFolder(string folder)
    {
        if (!Directory.Exists(Path.Combine(root, folder))) return [];
        Read(folder);
        return [.. Source.Find(Path.Combine(root, folder)).Order(StringComparer.Ordinal).Select(file => Read($"{folder}/{Path.GetFileName(file)}"))];
    }

    /// <summary>Reports an error and goes on, so that the author sees all of them at once.</summary>
    public void Report(ContentException error) => Errors.Add(error.Message);

    /// <summary>Tells whoever packs something that is no error.</summary>
    public void Say(string note) => Notes.Add(note);

    /// <summary>
    /// Begins an asset that the game finds with <c>Assets.Find&lt;T&gt;(path)</c>; it is complete when the writer is disposed.
    /// <paramref name="at"/> is where the author named it.
    /// </summary>
    public AssetWriter Asset<T>(string path, Node at) => new(this, typeof(T).Name, AssetPath.Normal(path), at);

    /// <summary>Adds a table to the configuration packs. The game's own reader must understand it.</summary>
    public void Entry(string name, byte[] json, Node at)
    {
        try
        {
            WqJSON.Deserialize(System.Text.Encoding.UTF8.GetString(json), omitError: false);
        }
        catch (WqJSONException e)
        {
            throw at.Error($"The game can't read the table '{name}': {e.Message}");
        }
        Entries.Add((name, json, at.Place));
    }
}

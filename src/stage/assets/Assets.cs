namespace Stage;

/// <summary>Somewhere that assets come from: a packed bundle, or a test's own.</summary>
public interface IAssetSource
{
    /// <summary>The asset at this path, or none. A damaged one is logged and counts as none.</summary>
    object? Load(string path, Type type);

    /// <summary>What an asset consists of, for reading ahead; none when it is not here.</summary>
    AssetParts? PartsOf(string type, string path) => null;

    /// <summary>Begins to do, on another thread, what makes reading an asset quicker later on.</summary>
    Task Prepare(string type, string path) => Task.CompletedTask;

    /// <summary>The names of the types and the paths of all assets.</summary>
    IEnumerable<(string Type, string Path)> Contents => [];
}

/// <summary>The large data of an asset, and the other assets that it refers to.</summary>
public sealed record AssetParts(Blob[] Blobs, (string Type, string Path)[] References);

/// <summary>
/// Everything that content holds, by path: templates as <see cref="SceneObject"/>, <see cref="Picture"/>, sounds, skeletons.
/// Each is loaded once and shared.
/// </summary>
public static class Assets
{
    static readonly Dictionary<(string, Type), (object Asset, IAssetSource? From)> Known = [];
    static readonly List<IAssetSource> Sources = [];

    public static void Mount(IAssetSource source) => Sources.Add(source);

    /// <summary>Mounts all that ships with the game, or what another folder holds. A bundle that cannot be opened costs only itself.</summary>
    public static IAssetSource[] MountContent(string? folder = null)
    {
        folder ??= Folders.Content;
        var mounted = new List<IAssetSource>();
        foreach (var part in new[] { "resources", "AssetBundles" })
        {
            var path = Path.Combine(folder, part);
            if (!Directory.Exists(path)) continue;
            foreach (var file in Directory.GetFiles(path, "*.ab"))
                try
                {
                    mounted.Add(new Bundle(file));
                }
                catch (Exception e)
                {
                    Log.Error($"{file} cannot be opened", e);
                }
        }
        if (mounted.Count == 0) Log.Error($"There is no content in {folder}.");
        mounted.ForEach(Mount);
        return [.. mounted];
    }

    /// <summary>The first of some bundles that isn't mounted, or can't be read as a whole.</summary>
    public static string? FindDamaged(string[] bundles) =>
        Array.Find(bundles, static name => Sources.OfType<Bundle>().FirstOrDefault(bundle => Path.GetFileName(bundle.File) == name)?.IsWhole() != true);

    /// <summary>Takes a source away, and forgets what came from it unless told otherwise. Whoever holds such an asset may go on using it.</summary>
    public static void Unmount(IAssetSource source, bool forget = true)
    {
        if (!Sources.Remove(source) || !forget) return;
        foreach (var (key, known) in Known)
            if (ReferenceEquals(known.From, source)) Known.Remove(key);
    }

    /// <summary>The asset at this path, or none.</summary>
    public static T? Find<T>(string path) where T : class => (T?)Find(path, typeof(T));

    public static object? Find(string path, Type type)
    {
        if (Known.TryGetValue((path, type), out var known)) return known.Asset;
        for (var i = Sources.Count - 1; i >= 0; i--)
        {
            if (Sources[i].Load(path, type) is { } found)
            {
                Known[(path, type)] = (found, Sources[i]);
                return found;
            }
            // What turned out to be damaged may have given itself a path already.
            Known.Remove((path, type));
        }
        var plain = WithoutExtension(path);
        return plain.Length < path.Length ? Find(plain, type) : null;
    }

    /// <summary>All assets of a kind whose paths begin with a folder's, in no order.</summary>
    public static IEnumerable<T> FindAll<T>(string folder) where T : class =>
        Sources.SelectMany(s => s.Contents).Where(c => c.Type == typeof(T).Name && c.Path.StartsWith(folder + "/", StringComparison.Ordinal))
            .Select(c => c.Path).Distinct().ToArray().Select(Find<T>).OfType<T>();

    /// <summary>Downloadable art is also asked for as a file, with the extension that its kind would have.</summary>
    public static string WithoutExtension(string path) =>
        path.EndsWith(".prefab") || path.EndsWith(".png") || path.EndsWith(".wav") ? path[..path.LastIndexOf('.')] : path;

    /// <summary>Gives a made asset a path; it wins over those that are loaded.</summary>
    public static void Add<T>(string path, T asset) where T : class => Known[(path, typeof(T))] = (asset, null);

    /// <summary>What content holds stays, but what a run has made ends with it.</summary>
    internal static void Reset()
    {
        foreach (var (key, known) in Known)
            if (known.From == null) Known.Remove(key);
    }

    /// <summary>Set by whoever shows the stage. Without a window nobody will want pixels, and reading them ahead only costs time.</summary>
    public static bool ReadsAhead { get; set; }

    /// <summary>Begins to read, on other threads, all pixels and sounds that the template at this path will need, and to learn about its components.</summary>
    public static Task Prepare(string path) => Prepare(path, typeof(SceneObject));

    /// <summary>The same for another kind of asset.</summary>
    public static Task Prepare(string path, Type type)
    {
        if (!ReadsAhead) return Task.CompletedTask;
        var (seen, reading) = (new HashSet<(string, string)>(), new List<Task>());
        Prepare(type.Name, WithoutExtension(path), seen, reading);
        // What cannot be read is told when it is used.
        return Task.WhenAll(reading).ContinueWith(static _ => { }, TaskScheduler.Default);
    }

    static void Prepare(string type, string path, HashSet<(string, string)> seen, List<Task> reading)
    {
        if (!seen.Add((type, path))) return;
        for (var i = Sources.Count - 1; i >= 0; i--)
        {
            if (Sources[i].PartsOf(type, path) is not { } parts) continue;
            reading.Add(Sources[i].Prepare(type, path));
            foreach (var blob in parts.Blobs) reading.Add(blob.Prepare());
            foreach (var (otherType, other) in parts.References) Prepare(otherType, other, seen, reading);
            return;
        }
    }
}

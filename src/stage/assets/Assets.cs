namespace Stage;

/// <summary>Somewhere that assets come from: a packed bundle, or a test's own.</summary>
public interface IAssetSource
{
    /// <summary>The asset at this path, or none. A damaged one is logged and counts as none.</summary>
    object? Load(string path, Type type);

    /// <summary>Reads ahead, on other threads, what loading this path will need.</summary>
    Task Prepare(string path) => Task.CompletedTask;
}

/// <summary>
/// Everything that content holds, by path: templates as <see cref="SceneObject"/>, <see cref="Picture"/>, sounds, skeletons.
/// Each is loaded once and shared.
/// </summary>
public static class Assets
{
    static readonly Dictionary<(string, Type), object> Known = [];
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

    /// <summary>Takes a source away, and forgets what came from it.</summary>
    public static void Unmount(IAssetSource source)
    {
        if (Sources.Remove(source)) Known.Clear();
    }

    /// <summary>The asset at this path, or none.</summary>
    public static T? Find<T>(string path) where T : class => (T?)Find(path, typeof(T));

    public static object? Find(string path, Type type)
    {
        if (Known.TryGetValue((path, type), out var known)) return known;
        for (var i = Sources.Count - 1; i >= 0; i--)
            if (Sources[i].Load(path, type) is { } found) return Known[(path, type)] = found;
        var plain = WithoutExtension(path);
        return plain.Length < path.Length ? Find(plain, type) : null;
    }

    /// <summary>Downloadable art is also asked for as a file, with the extension that its kind would have.</summary>
    public static string WithoutExtension(string path) =>
        path.EndsWith(".prefab") || path.EndsWith(".png") || path.EndsWith(".wav") ? path[..path.LastIndexOf('.')] : path;

    /// <summary>Gives a made asset a path; it wins over those that are loaded.</summary>
    public static void Add<T>(string path, T asset) where T : class => Known[(path, typeof(T))] = asset;

    public static Task Prepare(string path) => Task.WhenAll(Sources.Select(s => s.Prepare(path)));
}

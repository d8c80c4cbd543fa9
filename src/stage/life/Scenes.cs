namespace Stage;

/// <summary>A tree of objects that comes and goes as one.</summary>
public sealed class Scene(string name)
{
    public string Name => name;
    internal List<SceneObject> Roots { get; } = [];
    public IReadOnlyList<SceneObject> Objects => Roots;

    /// <summary>Nothing new comes to life in it.</summary>
    internal bool Ending { get; set; }
}

/// <summary>A scene on its way. A routine can wait for it.</summary>
public sealed class SceneLoad : IWait
{
    internal SceneLoad(string name, bool add) => (Name, Add) = (name, add);

    public string Name { get; }
    internal bool Add { get; }
    internal Task Preparing { get; init; } = Task.CompletedTask;

    /// <summary>From 0 to 1; stays at 0.9 for as long as the scene may not begin.</summary>
    public float Progress { get; internal set; }

    /// <summary>Set it to false to load everything, but hold the scene back.</summary>
    public bool MayBegin { get; set; } = true;

    public bool Done { get; internal set; }

    public event Action? Finished;
    internal void Finish()
    {
        Progress = 1;
        Done = true;
        Finished.Tell();
    }
}

/// <summary>
/// The scenes that are loaded, and how to change them. A scene's content is the template "Scenes/" + its name, or that at its
/// path when it is asked for by one.
/// </summary>
public static class Scenes
{
    /// <summary>Where new objects without a parent go.</summary>
    public static Scene Active { get; private set; } = new("");

    /// <summary>What outlives every scene change.</summary>
    public static Scene Kept { get; private set; } = new("Kept");

    public static IReadOnlyList<Scene> Loaded => All;

    /// <summary>The names by which a scene can also be asked for by number.</summary>
    public static IReadOnlyList<string> BuildOrder { get; set; } = [];

    public static event Action<Scene>? SceneLoaded;
    public static event Action<Scene>? SceneUnloaded;

    /// <summary>Raised with the name of a scene that is missing or damaged, and so has begun empty.</summary>
    public static event Action<string>? SceneLost;

    static readonly List<Scene> All = [Active];
    static readonly List<SceneLoad> Loading = [];

    const int Settling = 120;
    static long _changed = long.MaxValue;

    /// <summary>
    /// So many steps after a change of scenes, what only the old ones have shown leaves the graphics card, and what was read ahead in vain the
    /// memory. Whoever changes as much within a scene says so here.
    /// </summary>
    public static void LeaveOldPictures() => _changed = Clock.Frame;

    /// <summary>Loads a scene before the call returns; its objects start with the next step. Its pictures come while it already runs.</summary>
    public static Scene Load(string name, bool add = false)
    {
        Assets.Prepare(ContentOf(name));
        return Begin(name, add);
    }

    public static Scene Load(int index, bool add = false) => Load(BuildOrder[index], add);

    /// <summary>Loads a scene in the background and lets it begin when it is ready and allowed to.</summary>
    public static SceneLoad LoadAsync(string name, bool add = false)
    {
        var load = new SceneLoad(name, add) { Preparing = Assets.Prepare(ContentOf(name)) };
        Loading.Add(load);
        return load;
    }

    public static SceneLoad LoadAsync(int index, bool add = false) => LoadAsync(BuildOrder[index], add);

    static string ContentOf(string name) => name.Contains('/') ? name : "Scenes/" + name;

    public static Scene? Find(string name) => All.Find(s => s.Name == name);

    public static void SetActive(Scene scene)
    {
        if (All.Contains(scene)) Active = scene;
    }

    public static void Unload(Scene scene)
    {
        if (!All.Remove(scene)) return;
        LeaveOldPictures();
        End(scene);
        if (ReferenceEquals(Active, scene))
        {
            if (All.Count == 0) All.Add(new(""));
            Active = All[^1];
        }
        SceneUnloaded.Tell(scene);
    }

    static Scene Begin(string name, bool add)
    {
        var scene = new Scene(name);
        Scene[] previous = add ? [] : [.. All];
        End(previous);
        All.RemoveAll(previous.Contains);
        All.Add(scene);
        if (!add)
        {
            Active = scene;
            LeaveOldPictures();
            Clock.SceneLoaded();
        }
        foreach (var old in previous) SceneUnloaded.Tell(old);
        var content = Assets.Find<SceneObject>(ContentOf(name));
        content?.CloneRootsInto(scene);
        SceneLoaded.Tell(scene);
        if (content is null)
        {
            Log.Error($"There is no scene called {name}.");
            SceneLost.Tell(name);
        }
        return scene;
    }

    /// <summary>Destroys all that is in these scenes, also what is made there meanwhile.</summary>
    static void End(params ReadOnlySpan<Scene> scenes)
    {
        foreach (var scene in scenes) scene.Ending = true;
        for (var i = 0; i < scenes.Length; i++)
        {
            if (scenes[i].Roots.Count == 0) continue;
            scenes[i].Roots[^1].DestroyNow();
            i = -1;
        }
    }

    internal static void Step()
    {
        if (Clock.Frame - Settling >= _changed)
        {
            Texture.UnloadUnseen(_changed + Settling / 2);
            Blob.ForgetUnused(_changed);
            _changed = long.MaxValue;
        }
        for (var i = 0; i < Loading.Count; i++)
        {
            var load = Loading[i];
            if (!load.Preparing.IsCompleted)
            {
                load.Progress = MathF.Min(0.85f, load.Progress + 0.05f);
                continue;
            }
            if (load.Progress < 0.9f || !load.MayBegin)
            {
                // Read in a step of its own: that takes as long as the beginning.
                if (load.Progress < 0.9f) Assets.Find<SceneObject>(ContentOf(load.Name));
                load.Progress = 0.9f;
                continue;
            }
            Loading.RemoveAt(i--);
            Begin(load.Name, load.Add);
            load.Finish();
        }
    }

    /// <summary>All live objects, active or not, scene by scene, the kept ones last.</summary>
    public static IEnumerable<SceneObject> Roots => All.Append(Kept).SelectMany(s => s.Roots.ToArray());

    /// <summary>By name or path: "/UI/Box" begins at a root, "Box/Title" anywhere. Active objects only, unless asked otherwise.</summary>
    public static SceneObject? FindObject(string path, bool inactive = false)
    {
        var anywhere = !path.StartsWith('/');
        var way = path.Trim('/').Split('/', 2);
        foreach (var root in Roots)
            if (Find(root, way, anywhere, inactive) is { } found) return found;
        return null;
    }

    static SceneObject? Find(SceneObject o, string[] way, bool anywhere, bool inactive)
    {
        if (!inactive && !o.Active) return null;
        if (o.Name == way[0] && (way.Length == 1 ? o : o.Find(way[1])) is { } found && (inactive || found.Active)) return found;
        if (anywhere)
            foreach (var child in o.Children)
                if (Find(child, way, anywhere, inactive) is { } below) return below;
        return null;
    }

    /// <summary>The first component of a type in all scenes.</summary>
    public static T? FindComponent<T>(bool inactive = false) where T : class
    {
        foreach (var root in Roots)
            if (root.GetInChildren<T>(inactive) is { } found) return found;
        return null;
    }

    public static List<T> FindComponents<T>(bool inactive = false) where T : class
    {
        var all = new List<T>();
        foreach (var root in Roots) root.CollectInChildren(all, inactive);
        return all;
    }

    public static List<SceneObject> FindTagged(string tag)
    {
        var all = new List<SceneObject>();
        foreach (var root in Roots) Collect(root);
        return all;

        void Collect(SceneObject o)
        {
            if (!o.Active) return;
            if (o.Tag == tag) all.Add(o);
            foreach (var child in o.Children) Collect(child);
        }
    }

    internal static void Reset()
    {
        End([.. All, Kept]);
        Loading.Clear();
        _changed = long.MaxValue;
        All.Clear();
        All.Add(Active = new(""));
        Kept = new("Kept");
        SceneLoaded = null;
        SceneUnloaded = null;
        SceneLost = null;
        BuildOrder = [];
    }
}

namespace WqKit;

/// <summary>
/// Base of the managers that exist once. The first use finds the one in the loaded scenes, or makes it on an object of
/// its own that outlives scene changes. Once it has been destroyed there is none again for the rest of the run.
/// </summary>
public abstract class Singleton<T> : Component where T : Singleton<T>, new()
{
    static readonly Lock _lock = new();
    static T? _instance;
    static bool applicationIsQuitting;

    static Singleton() => Runner.Resetting += static () => (_instance, applicationIsQuitting) = (null, false);

    public static T? Instance
    {
        get
        {
            if (applicationIsQuitting) return null;
            lock (_lock) return _instance.Alive() ?? (_instance = FindOrCreate());
        }
    }

    /// <summary>Whether there is one, without looking for it or making it.</summary>
    public static bool IsInstantiated => _instance != null;

    static T FindOrCreate()
    {
        var found = Scenes.FindComponents<T>();
        if (found.Count > 1)
            WqDebug.LogError("[Singleton] Something went really wrong - there should never be more than 1 singleton! Reopening the scene might fix it.");
        if (found.Count > 0) return found[0];

        var holder = new SceneObject("(singleton) " + typeof(T).FullName);
        holder.Keep();
        return holder.Add<T>();
    }

    /// <summary>One too many may go without taking the one in use along.</summary>
    protected override void OnDestroy()
    {
        if (_instance == null || ReferenceEquals(_instance, this)) applicationIsQuitting = true;
    }
}

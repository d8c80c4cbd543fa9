using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Stage;

/// <summary>
/// A behaviour of a scene object. The stage calls it in this order, and nowhere else is that order written down:
/// <list type="number">
/// <item><see cref="OnCreate"/> once, as soon as its object is active in a scene: inside the call that adds, clones or activates it.
/// All new components of a tree are created before the first of them is enabled.</item>
/// <item><see cref="OnEnable"/> whenever it begins to be active and enabled, <see cref="OnDisable"/> whenever that ends.</item>
/// <item><see cref="OnStart"/> once, at the beginning of the next step, before any update.</item>
/// <item>In each step <see cref="OnPhysics"/>, <see cref="OnUpdate"/>, routines, <see cref="OnLateUpdate"/>; each reaches all components before the next begins.</item>
/// <item><see cref="OnDestroy"/> once, if it was ever created, after its last <see cref="OnDisable"/>.</item>
/// </list>
/// An exception in any of them is logged and ends that one call.
/// </summary>
public abstract class Component : StageObject
{
    /// <summary>The object that this component belongs to.</summary>
    public SceneObject Object { get; internal set; } = null!;

    /// <summary>The component's own switch. It only works while its object is active, too.</summary>
    [Authored]
    public bool Enabled
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsCreated && Object.Active) SetLive(value);
        }
    } = true;

    /// <summary>Enabled, on an active object, and told so.</summary>
    public bool Live { get; private set; }

    internal bool IsCreated { get; private set; }

    /// <summary>What its template wants to be called by its events.</summary>
    internal EventCall[] EventCalls = [];

    internal bool HasStarted;
    internal int UpdateSlot = -1, LateSlot = -1, PhysicsSlot = -1;
    internal Routine? Routines;

    protected virtual void OnCreate() { }
    protected virtual void OnEnable() { }
    protected virtual void OnStart() { }
    protected virtual void OnPhysics() { }
    protected virtual void OnUpdate() { }
    protected virtual void OnLateUpdate() { }
    protected virtual void OnDisable() { }
    protected virtual void OnDestroy() { }

    /// <summary>The program lost (true) or regained (false) the player's attention.</summary>
    protected virtual void OnPause(bool paused) { }

    /// <summary>The program is about to end; everything is still there.</summary>
    protected virtual void OnQuit() { }

    /// <summary>The object, or one above it, was given another parent.</summary>
    protected virtual void OnParentChanged() { }

    public T? Get<T>() where T : class => Object.Get<T>();

    /// <summary>
    /// Runs a routine on this component; its part up to the first wait runs at once. It ends with its last line, with
    /// <see cref="Routine.Stop"/>, or when its object is deactivated or destroyed. See <see cref="Wait"/> for what it can yield.
    /// </summary>
    public Routine StartRoutine(IEnumerator steps) => Routine.Start(this, steps);

    public void StopRoutines()
    {
        while (Routines != null) Routines.Stop();
    }

    /// <summary>Calls back once, after seconds of game time, unless the returned call is stopped, or the object switched off or destroyed first.</summary>
    public Routine After(float seconds, Action call) => StartRoutine(new Wait.Call(seconds, call));

    /// <summary>Calls back again and again, first after one interval.</summary>
    public Routine Every(float seconds, Action call)
    {
        return StartRoutine(Again());
        IEnumerator Again()
        {
            while (true)
            {
                yield return Wait.Seconds(seconds);
                call();
            }
        }
    }

    /// <summary>Removes only this component from its object, at the end of the step.</summary>
    public void Destroy() => Runner.DestroyLater(this, 0);

    public void DestroyNow()
    {
        if (Ending) return;
        Ending = true;
        Object.Remove(this);
        SetLive(false);
        StopRoutines();
        if (IsCreated) Call(static c => c.OnDestroy());
        Destroyed = true;
    }

    internal void Create()
    {
        if (IsCreated || Ending) return;
        IsCreated = true;
        foreach (var call in EventCalls) call.Connect(this);
        Call(static c => c.OnCreate());
    }

    internal void SetLive(bool live)
    {
        if (Live == live || live && Ending) return;
        Live = live;
        var calls = Calls.Of(GetType());
        if (live)
        {
            Runner.Join(this, calls);
            Call(static c => c.OnEnable());
        }
        else
        {
            Runner.Leave(this);
            Call(static c => c.OnDisable());
        }
    }

    internal static readonly Action<Component> Starting = static c => c.OnStart(), Physics = static c => c.OnPhysics(),
        Updating = static c => c.OnUpdate(), LateUpdating = static c => c.OnLateUpdate(), Quitting = static c => c.OnQuit(),
        Pausing = static c => c.OnPause(true), Resuming = static c => c.OnPause(false), ParentChanging = static c => c.OnParentChanged();

    internal void Call(Action<Component> callback)
    {
        try { callback(this); }
        catch (Exception e) { Log.Error($"{GetType().Name} on {Object.Path}", e); }
    }

    public override string ToString() => $"{GetType().Name} on {Object?.Path}";
}

/// <summary>Which callbacks a component type overrides: the others cost nothing.</summary>
readonly record struct Calls(bool Update, bool Late, bool Physics, bool Start)
{
    static readonly ConcurrentDictionary<Type, Calls> Known = new();

    public static Calls Of(Type type) => Known.GetOrAdd(type, static t => new Calls(
        Overrides(t, "OnUpdate"), Overrides(t, "OnLateUpdate"),
        Overrides(t, "OnPhysics"), Overrides(t, "OnStart")));

    static bool Overrides(Type type, string method) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, [])!.DeclaringType != typeof(Component);
}

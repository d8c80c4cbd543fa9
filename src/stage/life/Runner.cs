namespace Stage;

/// <summary>Runs the stage, a step of 1/60 s at a time, with or without a window.</summary>
public static class Runner
{
    /// <summary>Raised by <see cref="Reset"/>. Whoever keeps static state of a run clears it here.</summary>
    public static event Action? Resetting;

    /// <summary>Raised in each step after the clock and before everything else: input that is fed by a test or a replay.</summary>
    public static event Action? Stepping;

    public static bool Paused { get; private set; }
    public static bool Quitting { get; private set; }

    /// <summary>The window closes when this is raised.</summary>
    public static event Action? QuitRequested;

    static readonly Roll Updates = new(Component.Updating, static c => ref c.UpdateSlot);
    static readonly Roll LateUpdates = new(Component.LateUpdating, static c => ref c.LateSlot);
    static readonly Roll Physics = new(Component.Physics, static c => ref c.PhysicsSlot);
    static readonly List<Component> ToStart = [];
    static readonly List<(StageObject What, double At)> ToDestroy = [];

    /// <summary>All that happens in a step, in this order. A part that fails costs only itself.</summary>
    static readonly Action[] Parts =
    [
        Clock.Advance,
        static () => Stepping.Tell(),
        Scenes.Step,
        WebRequest.StepAll,
        Input.Step,
        Start,
        Pointers.Step,
        Control.StepFocused,
        Contacts.Step,
        Physics.Walk,
        Updates.Walk,
        static () => Routine.StepAll(endOfStep: false),
        LateUpdates.Walk,
        static () => Routine.StepAll(endOfStep: true),
        Canvas.PlaceAll,
        DestroyDue,
    ];

    public static void Step()
    {
        foreach (var part in Parts)
            try { part(); }
            catch (Exception e) { Log.Error("A part of the step was cut short", e); }
    }

    /// <summary>Steps until this much unscaled time has passed.</summary>
    public static void Advance(double seconds)
    {
        for (var steps = (int)Math.Ceiling(seconds / Clock.Step - 1e-6); steps > 0; steps--) Step();
    }

    /// <summary>The player looks elsewhere, or is back. While paused nobody should call <see cref="Step"/>, unless the window has another size.</summary>
    public static void Pause(bool paused)
    {
        if (Paused == paused) return;
        Paused = paused;
        if (paused) Input.LetGo();
        Tell(paused ? Component.Pausing : Component.Resuming);
    }

    static void Tell(Action<Component> callback)
    {
        foreach (var component in Scenes.FindComponents<Component>())
            if (component is { IsCreated: true, Ending: false }) component.Call(callback);
    }

    /// <summary>Asks whoever runs the stage to end the program.</summary>
    public static void RequestQuit() => QuitRequested.Tell();

    /// <summary>Tells every component that the program ends, then destroys everything in order.</summary>
    public static void Quit()
    {
        if (Quitting) return;
        Quitting = true;
        Tell(Component.Quitting);
        Scenes.Reset();
        WebRequest.Reset();
    }

    /// <summary>Back to an empty stage at time 0, as each test begins.</summary>
    public static void Reset()
    {
        Scenes.Reset();
        Assets.Reset();
        WebRequest.Reset();
        Routine.Reset();
        Updates.Clear();
        LateUpdates.Clear();
        Physics.Clear();
        ToStart.Clear();
        ToDestroy.Clear();
        Painter.Reset();
        Particles.Reset();
        Input.Reset();
        Pointers.Reset();
        Contacts.Reset();
        Control.Reset();
        Screen.Reset();
        Text.Language = "en";
        Clock.Reset();
        (Paused, Quitting) = (false, false);
        Stepping = null;
        QuitRequested = null;
        Resetting?.Invoke();
    }

    internal static void Join(Component component, Calls calls)
    {
        if (calls.Start && !component.HasStarted) ToStart.Add(component);
        else component.HasStarted = true;
        if (calls.Update) Updates.Add(component);
        if (calls.Late) LateUpdates.Add(component);
        if (calls.Physics) Physics.Add(component);
        if (component is Drawable drawable) drawable.FindPlace();
    }

    internal static void Leave(Component component)
    {
        Updates.Remove(component);
        LateUpdates.Remove(component);
        Physics.Remove(component);
        if (component is Drawable drawable) Painter.Leave(drawable);
    }

    static void Start()
    {
        // A start may bring new components, which start in this step, too.
        for (var i = 0; i < ToStart.Count; i++)
        {
            var component = ToStart[i];
            if (component.HasStarted || !component.Live) continue;
            component.HasStarted = true;
            component.Call(Component.Starting);
        }
        ToStart.Clear();
    }

    internal static void DestroyLater(StageObject what, float after) => ToDestroy.Add((what, after <= 0 ? 0 : Clock.Time + after));

    static void DestroyDue()
    {
        var waiting = 0;
        for (var i = 0; i < ToDestroy.Count; i++)
        {
            var (what, at) = ToDestroy[i];
            if (at > Clock.Time) ToDestroy[waiting++] = ToDestroy[i];
            else if (what is SceneObject o) o.DestroyNow();
            else ((Component)what).DestroyNow();
        }
        ToDestroy.RemoveRange(waiting, ToDestroy.Count - waiting);
    }

    delegate ref int Slot(Component component);

    /// <summary>Components that share a callback. They may come and go while it is walked.</summary>
    sealed class Roll(Action<Component> call, Slot slot)
    {
        Component?[] _items = new Component?[256];
        int _count, _holes;

        public void Add(Component component)
        {
            ref var at = ref slot(component);
            if (at >= 0) return;
            if (_count == _items.Length) Array.Resize(ref _items, _count * 2);
            at = _count;
            _items[_count++] = component;
        }

        public void Remove(Component component)
        {
            ref var at = ref slot(component);
            if (at < 0) return;
            _items[at] = null;
            at = -1;
            _holes++;
        }

        public void Walk()
        {
            var count = _count;
            for (var i = 0; i < count; i++)
            {
                try
                {
                    // The try stands outside of the fast path; after an exception the walk goes on behind the culprit.
                    for (; i < count; i++)
                        if (_items[i] is { HasStarted: true } component) call(component);
                }
                catch (Exception e)
                {
                    Log.Error($"{_items[i]?.ToString() ?? "a component that is gone"}", e);
                }
            }
            if (_holes > 0) Close();
        }

        void Close()
        {
            var kept = 0;
            for (var i = 0; i < _count; i++)
            {
                if (_items[i] is not { } component) continue;
                slot(component) = kept;
                _items[kept++] = component;
            }
            Array.Clear(_items, kept, _count - kept);
            (_count, _holes) = (kept, 0);
        }

        public void Clear()
        {
            for (var i = 0; i < _count; i++)
                if (_items[i] is { } component) slot(component) = -1;
            Array.Clear(_items, 0, _count);
            (_count, _holes) = (0, 0);
        }
    }
}

/*
 * Keeps listeners as combined delegates in two tables, one by name alone and one by owner and
 * name. The typed overloads only fix the delegate type and pass on to the Delegate versions, which
 * do the work. To dispatch, ExecuteEvent fetches the combined delegate, checks that its type fits
 * the arguments exactly and hands it to Tell. Delegates are immutable, so registering or
 * unregistering during a dispatch replaces the table's entry and leaves the running list alone.
 */
namespace WqKit;

/// <summary>
/// Events by name. Whoever listens is called at once, in the order of registration. A dispatch goes by the list as it was
/// when it began; an event whose listeners take other arguments reaches nobody. A listener that fails costs only itself.
/// </summary>
public static class EventManager
{
    /// <summary>
    /// A name whose last listener has gone may stay with a null value, which counts the same as a
    /// missing name.
    /// </summary>
    static readonly Dictionary<string, Delegate?> s_GlobalEventTable = [];
    /// <summary>
    /// Owners are told apart by identity, so two objects that are equal by their own Equals still
    /// have separate events.
    /// </summary>
    static readonly Dictionary<object, Dictionary<string, Delegate?>> s_EventTable = new(ReferenceEqualityComparer.Instance);

    /// <summary>
    /// A static constructor runs before the first use of the class, so the tables are tied to the
    /// reset before anything is in them.
    /// </summary>
    static EventManager() => Runner.Resetting += static () =>
    {
        s_GlobalEventTable.Clear();
        s_EventTable.Clear();
    };

    // ---- for everybody

    /// <summary>A listener that is already registered under the name stays registered once.</summary>
    public static void RegisterEvent(string name, Delegate handler)
    {
        var list = s_GlobalEventTable.GetValueOrDefault(name);
        // Delegates are equal when target and method are, so passing the same method of the same
        // object again is recognised even though it makes a new delegate.
        if (list != null && Array.IndexOf(list.GetInvocationList(), handler) >= 0) return;
        // Combine raises an ArgumentException for differing delegate types: while an Action of int
        // listens under a name, an Action of string can't join it.
        s_GlobalEventTable[name] = Delegate.Combine(list, handler);
    }

    /// <summary>
    /// The cast picks the Delegate overload; without it this method would call itself without end.
    /// The same holds for its siblings below.
    /// </summary>
    public static void RegisterEvent(string name, Action handler) => RegisterEvent(name, (Delegate)handler);
    public static void RegisterEvent<T>(string name, Action<T> handler) => RegisterEvent(name, (Delegate)handler);
    public static void RegisterEvent<T, U>(string name, Action<T, U> handler) => RegisterEvent(name, (Delegate)handler);
    public static void RegisterEvent<T, U, V>(string name, Action<T, U, V> handler) => RegisterEvent(name, (Delegate)handler);
    public static void RegisterEvent<T, U, V, W>(string name, Action<T, U, V, W> handler) => RegisterEvent(name, (Delegate)handler);

    public static void UnregisterEvent(string name, Delegate handler)
    {
        // Remove returns null once nobody is left, and after that listeners with other arguments
        // may take the name. An unknown handler of the same type changes nothing, but one of
        // another delegate type raises an ArgumentException.
        if (s_GlobalEventTable.TryGetValue(name, out var list)) s_GlobalEventTable[name] = Delegate.Remove(list, handler);
    }

    public static void UnregisterEvent(string name, Action handler) => UnregisterEvent(name, (Delegate)handler);
    public static void UnregisterEvent<T>(string name, Action<T> handler) => UnregisterEvent(name, (Delegate)handler);
    public static void UnregisterEvent<T, U>(string name, Action<T, U> handler) => UnregisterEvent(name, (Delegate)handler);
    public static void UnregisterEvent<T, U, V>(string name, Action<T, U, V> handler) => UnregisterEvent(name, (Delegate)handler);
    public static void UnregisterEvent<T, U, V, W>(string name, Action<T, U, V, W> handler) => UnregisterEvent(name, (Delegate)handler);

    /// <summary>
    /// Null means that nobody listens, whether the name was never used or has been emptied.
    /// </summary>
    public static Delegate? GetDelegate(string name) => s_GlobalEventTable.GetValueOrDefault(name);

    /// <summary>
    /// A plain cast is enough here, as an Action without parameters has no variance.
    /// </summary>
    public static void ExecuteEvent(string name) => (GetDelegate(name) as Action).Tell();
    /// <summary>
    /// T is the type at the call, not that of the object: a text held in an object variable looks
    /// for an Action of object and misses listeners that take a string.
    /// </summary>
    public static void ExecuteEvent<T>(string name, T a) => Exactly<Action<T>>(GetDelegate(name)).Tell(a);
    public static void ExecuteEvent<T, U>(string name, T a, U b) => Exactly<Action<T, U>>(GetDelegate(name)).Tell(a, b);
    public static void ExecuteEvent<T, U, V>(string name, T a, U b, V c) => Exactly<Action<T, U, V>>(GetDelegate(name)).Tell(a, b, c);
    public static void ExecuteEvent<T, U, V, W>(string name, T a, U b, V c, W d) => Exactly<Action<T, U, V, W>>(GetDelegate(name)).Tell(a, b, c, d);

    // ---- private to one owner; here a listener may be registered twice, and is then called twice

    public static void RegisterEvent(object owner, string name, Delegate handler)
    {
        // The owner's own table is made with his first listener.
        if (!s_EventTable.TryGetValue(owner, out var events)) s_EventTable[owner] = events = [];
        // There is no search for duplicates here, unlike in the global version; combining with
        // null gives just the handler.
        events[name] = Delegate.Combine(events.GetValueOrDefault(name), handler);
    }

    public static void RegisterEvent(object owner, string name, Action handler) => RegisterEvent(owner, name, (Delegate)handler);
    public static void RegisterEvent<T>(object owner, string name, Action<T> handler) => RegisterEvent(owner, name, (Delegate)handler);
    public static void RegisterEvent<T, U>(object owner, string name, Action<T, U> handler) => RegisterEvent(owner, name, (Delegate)handler);
    public static void RegisterEvent<T, U, V>(object owner, string name, Action<T, U, V> handler) => RegisterEvent(owner, name, (Delegate)handler);
    public static void RegisterEvent<T, U, V, W>(object owner, string name, Action<T, U, V, W> handler) => RegisterEvent(owner, name, (Delegate)handler);

    public static void UnregisterEvent(object owner, string name, Delegate handler)
    {
        // Takes out one registration, the last that matches, so a listener that was registered
        // twice must be unregistered twice.
        if (s_EventTable.TryGetValue(owner, out var events) && events.TryGetValue(name, out var list)) events[name] = Delegate.Remove(list, handler);
    }

    public static void UnregisterEvent(object owner, string name, Action handler) => UnregisterEvent(owner, name, (Delegate)handler);
    public static void UnregisterEvent<T>(object owner, string name, Action<T> handler) => UnregisterEvent(owner, name, (Delegate)handler);
    public static void UnregisterEvent<T, U>(object owner, string name, Action<T, U> handler) => UnregisterEvent(owner, name, (Delegate)handler);
    public static void UnregisterEvent<T, U, V>(object owner, string name, Action<T, U, V> handler) => UnregisterEvent(owner, name, (Delegate)handler);
    public static void UnregisterEvent<T, U, V, W>(object owner, string name, Action<T, U, V, W> handler) => UnregisterEvent(owner, name, (Delegate)handler);

    /// <summary>
    /// An unknown owner and an unknown name both give null.
    /// </summary>
    public static Delegate? GetDelegate(object owner, string name) => s_EventTable.GetValueOrDefault(owner)?.GetValueOrDefault(name);

    // With a text in front, a call is one for everybody.
    public static void ExecuteEvent(object owner, string name) => (GetDelegate(owner, name) as Action).Tell();
    public static void ExecuteEvent<T>(object owner, string name, T a) => Exactly<Action<T>>(GetDelegate(owner, name)).Tell(a);
    public static void ExecuteEvent<T, U>(object owner, string name, T a, U b) => Exactly<Action<T, U>>(GetDelegate(owner, name)).Tell(a, b);
    public static void ExecuteEvent<T, U, V>(object owner, string name, T a, U b, V c) => Exactly<Action<T, U, V>>(GetDelegate(owner, name)).Tell(a, b, c);
    /// <summary>
    /// One differing type is enough to miss: a call with an int in last place doesn't reach
    /// listeners that take a long there.
    /// </summary>
    public static void ExecuteEvent<T, U, V, W>(object owner, string name, T a, U b, V c, W d) =>
        Exactly<Action<T, U, V, W>>(GetDelegate(owner, name)).Tell(a, b, c, d);

    /// <summary>Plain casts would also accept listeners that take a base type.</summary>
    static T? Exactly<T>(Delegate? list) where T : Delegate => list?.GetType() == typeof(T) ? (T)list : null;
}

namespace Stage;

/// <summary>Raises an event so that a listener that fails costs only itself: where no callback of a component stands around it.</summary>
public static class Listeners
{
    public static void Tell(this Action? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try { listener(); }
            catch (Exception e) { Report(listener, e); }
    }

    public static void Tell<T>(this Action<T>? listeners, T what)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try { listener(what); }
            catch (Exception e) { Report(listener, e); }
    }

    static void Report(Delegate listener, Exception e) => Log.Error($"{listener.Target ?? listener.Method.DeclaringType}, told of an event", e);
}

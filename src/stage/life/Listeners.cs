namespace Stage;

/// <summary>Calls others back, as with <c>Clicked.Tell()</c>: a listener that fails is logged and costs only itself. None is fine, too.</summary>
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

    public static void Tell<T, U>(this Action<T, U>? listeners, T what, U more)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try { listener(what, more); }
            catch (Exception e) { Report(listener, e); }
    }

    public static void Tell<T, U, V>(this Action<T, U, V>? listeners, T what, U more, V still)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try { listener(what, more, still); }
            catch (Exception e) { Report(listener, e); }
    }

    public static void Tell<T, U, V, W>(this Action<T, U, V, W>? listeners, T what, U more, V still, W last)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try { listener(what, more, still, last); }
            catch (Exception e) { Report(listener, e); }
    }

    /// <summary>For delegates of another type, which their owner has to go through himself.</summary>
    public static void Report(Delegate listener, Exception e) => Log.Error($"{listener.Target ?? listener.Method.DeclaringType}, told of an event", e);
}

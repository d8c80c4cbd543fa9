namespace WqKit;

/// <summary>A change of a property that is told when its delay has passed.</summary>
public sealed class ModelPropChangedData
{
    public string propKey = "";
    public object? changeValue;
    public float delay;

    public ModelPropChangedData() { }
    public ModelPropChangedData(string propKey, object? changeValue, float delay) => (this.propKey, this.changeValue, this.delay) = (propKey, changeValue, delay);
}

/// <summary>
/// Tells views that a value has changed: at once, or after a delay, so that a counter moves when the coin that flies to it
/// arrives.
/// </summary>
public sealed class ModelBinder : Singleton<ModelBinder>
{
    public delegate void PropChangedListener(object? value);

    readonly Dictionary<string, PropChangedListener> _listeners = [];
    readonly List<ModelPropChangedData> _delayedEvents = [];

    public static void BindProp(string key, PropChangedListener listener) => Instance?._BindProp(key, listener);
    public static void UnbindProp(string key, PropChangedListener listener) => Instance?._UnbindProp(key, listener);
    public static void OnPropChanged(string key, object? value, float delay = 0) => Instance?._OnPropChanged(key, value, delay);

    /// <summary>Takes a notice that is ready; it is queued itself.</summary>
    public static void OnPropChanged(ModelPropChangedData notice)
    {
        if (notice.delay > 0) Instance?._delayedEvents.Add(notice);
        else InvokeListeners(notice.propKey, notice.changeValue);
    }

    /// <summary>Calls those who listen now, in the order in which they were bound.</summary>
    public static void InvokeListeners(string key, object? value)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(Instance?._listeners.GetValueOrDefault(key)))
            try { listener(value); }
            catch (Exception e) { Listeners.Report(listener, e); }
    }

    /// <summary>A listener that is bound twice is called twice.</summary>
    void _BindProp(string key, PropChangedListener listener) =>
        _listeners[key] = _listeners.TryGetValue(key, out var list) ? list + listener : listener;

    void _UnbindProp(string key, PropChangedListener listener)
    {
        if (!_listeners.TryGetValue(key, out var list)) return;
        if (list - listener is { } left) _listeners[key] = left;
        else _listeners.Remove(key);
    }

    void _OnPropChanged(string key, object? value, float delay)
    {
        if (delay > 0) _delayedEvents.Add(new(key, value, delay));
        else InvokeListeners(key, value);
    }

    // From the last to the first: what falls due can go, and what listeners queue meanwhile waits for the next frame.
    protected override void OnUpdate()
    {
        for (var i = _delayedEvents.Count - 1; i >= 0; i--)
        {
            var notice = _delayedEvents[i];
            notice.delay -= Clock.Delta;
            if (notice.delay > 0) continue;
            _delayedEvents.RemoveAt(i);
            InvokeListeners(notice.propKey, notice.changeValue);
        }
    }
}

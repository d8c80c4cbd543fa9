namespace WqKit;

/// <summary>Runs callbacks of others. One that fails is logged and costs only itself.</summary>
static class Safely
{
    public static void Call(Action? callback, object caller)
    {
        try { callback?.Invoke(); }
        catch (Exception e) { Log.Error($"Callback of {caller}", e); }
    }

    public static void Call<T>(Action<T>? callback, T value, object caller)
    {
        try { callback?.Invoke(value); }
        catch (Exception e) { Log.Error($"Callback of {caller}", e); }
    }
}

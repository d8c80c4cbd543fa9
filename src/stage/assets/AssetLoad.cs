namespace Stage;

/// <summary>An asset on its way. A routine can wait for it.</summary>
public sealed class AssetLoad<T>(string path) : IWait where T : class
{
    readonly Task _reading = Assets.Prepare(path, typeof(T));

    public bool Done => _reading.IsCompleted;

    /// <summary>None when it is missing. Before it is done, asking for it means to wait here.</summary>
    public T? Asset => field ??= Assets.Find<T>(path);
}

namespace Brisklume;

public interface WqCheatListener
{
    void OnAuthorChanged(bool before, bool now);
}

[Unbuilt("the lock of the cheat panel")]
public sealed class WqCheat : Component
{
    public static WqCheat? instance { get; private set; }

    /// <summary>Whether this player is a tester.</summary>
    public bool authorized { get; private set; }

    readonly List<WqCheatListener> _listeners = [];

    protected override void OnCreate() => instance = this;

    protected override void OnDestroy()
    {
        if (ReferenceEquals(instance, this)) instance = null;
    }

    /// <summary>Reads the authorisation that was stored on this device; there is none yet.</summary>
    public void TryLocalGetAuth() { }

    public void AddListener(WqCheatListener listener)
    {
        if (!_listeners.Contains(listener)) _listeners.Add(listener);
    }
}

namespace WqKit;

/// <summary>Destroys its object when all particles on it and below it are done.</summary>
public sealed class ParticleDestroyer : Component
{
    public float checkInterval = 1;

    Routine? _checking;

    protected override void OnStart() => _checking = Every(checkInterval, Check);

    void Check()
    {
        if (!Object.GetAllInChildren<Particles>().TrueForAll(static p => p.Stopped)) return;
        _checking?.Stop();
        Object.Destroy();
    }
}

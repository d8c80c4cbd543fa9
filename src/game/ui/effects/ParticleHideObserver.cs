namespace Brisklume;

/// <summary>Shows its object until all particles on it and below it are done.</summary>
public sealed class ParticleHideObserver : Component
{
    /// <summary>Seconds between two looks.</summary>
    public float checkInterval = 1;

    /// <summary>The effect has finished and its object is switched off.</summary>
    public event Action<SceneObject>? endDelegate;

    readonly List<Particles> _particles = [];
    Routine? _checking;

    public void ShowEffect()
    {
        Object.SetActive(true);
        _particles.Clear();
        Object.CollectInChildren(_particles);
        foreach (var particles in _particles)
        {
            particles.Clear();
            particles.Play();
        }
        _checking?.Stop();
        _checking = Every(checkInterval, Check);
    }

    public void Check()
    {
        foreach (var particles in _particles)
            if (particles is { Destroyed: false, Stopped: false }) return;
        _checking?.Stop();
        Object.SetActive(false);
        endDelegate.Tell(Object);
    }
}

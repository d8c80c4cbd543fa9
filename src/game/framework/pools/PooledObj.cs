namespace WqKit;

/// <summary>Marks a template that is pooled, and each of its instances.</summary>
public class PooledObj : Component
{
    public PoolObjectResource resource;

    /// <summary>On a template: the places that its pool belongs to.</summary>
    public PoolPlace place;

    /// <summary>What plays again whenever it leaves the pool: everything below it, unless its author says otherwise.</summary>
    public Skeleton[] cachedSpineAnim = [];
    public Particles[] cachedParticles = [];

    /// <summary>The template had no marker of its own.</summary>
    public bool scriptIsDynamicAdded;

    /// <summary>The pool that it goes back to.</summary>
    [Runtime] public GameObjectPool? pool;

    /// <summary>Idle, and not to be given back again.</summary>
    [Runtime] public bool isInPool;

    /// <summary>Tells whether it still belongs to the same owner.</summary>
    [Runtime] public int timesGivenBack;

    /// <summary>Where its parts are drawn. Flights lift them over everything else.</summary>
    (Drawable Drawable, int Layer, int Order)[] _drawn = [];

    protected override void OnCreate() => _drawn = [.. Object.GetAllInChildren<Drawable>(inactive: true).Select(static d => (d, d.LayerIndex, d.Order))];

    /// <summary>It leaves the pool, and shows itself as if it were new.</summary>
    public virtual void Get()
    {
        foreach (var (drawable, layer, order) in _drawn)
            if (drawable != null) (drawable.LayerIndex, drawable.Order) = (layer, order);
        SetAnimationsState(true);
        Object.SetActive(true);
        PlayParticles();
        isInPool = false;
    }

    public virtual void Release()
    {
        Object.SetActive(false);
        isInPool = true;
    }

    public void SetAnimationsState(bool enable)
    {
        foreach (var skeleton in cachedSpineAnim)
            if (skeleton != null) skeleton.Enabled = enable;
    }

    public void PlayParticles()
    {
        foreach (var particles in cachedParticles)
        {
            if (particles == null) continue;
            particles.Play();
            particles.Emitting = true;
        }
    }

    public void UpdateCache()
    {
        cachedSpineAnim = [.. Object.GetAllInChildren<Skeleton>()];
        cachedParticles = [.. Object.GetAllInChildren<Particles>()];
    }
}

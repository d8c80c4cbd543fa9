namespace WqKit;

public static partial class WqExtension
{
    /// <summary>Lets all particles of the object and below it begin anew.</summary>
    public static void PlayParticle(this SceneObject? o)
    {
        if (o == null) return;
        if (o.Get<Particles>() is { } particles)
        {
            particles.Play();
            particles.Emitting = true;
        }
        foreach (var child in o.Children) child.PlayParticle();
    }

    /// <summary>Lets no new ones come.</summary>
    public static void StopParticle(this SceneObject? o)
    {
        if (o == null) return;
        if (o.Get<Particles>() is { } particles)
        {
            particles.Emitting = false;
            particles.Stop();
        }
        foreach (var child in o.Children) child.StopParticle();
    }
}

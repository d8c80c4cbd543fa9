namespace Brisklume;

/// <summary>Makes the effects of the scene that it stands in.</summary>
[Unbuilt("all effects")]
public sealed class EffectController : Component
{
    public static EffectController? current { get; private set; }

    protected override void OnCreate() => current = this;

    protected override void OnDestroy()
    {
        if (ReferenceEquals(current, this)) current = null;
    }

    /// <summary>Lets a reused effect draw no trail from its old place to the new one.</summary>
    public static void TrailRendererBugFix(SceneObject? o)
    {
        foreach (var ribbon in o.Alive()?.GetAllInChildren<Ribbon>(inactive: true) ?? []) ribbon.Clear();
    }
}

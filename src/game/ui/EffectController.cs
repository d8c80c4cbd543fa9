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

    /// <summary>A trigger sends something to a cell. How long it flies.</summary>
    public static float PlayTriggerFlyAnim(ElementModel trigger, GridPosition target) => 0;
    public void UmbrellaSideElimParticleFly(Vector2 from, Vector2 to, ElementColor color) { }
    public void PlayComplexBornEffect(Element view) { }
    public void ShowCollectBombEffetForActivity(Element view) { }

    /// <summary>Lets a reused effect draw no trail from its old place to the new one.</summary>
    public static void TrailRendererBugFix(SceneObject? o)
    {
        foreach (var ribbon in o.Alive()?.GetAllInChildren<Ribbon>(inactive: true) ?? []) ribbon.Clear();
    }
}

using WqKit;

namespace Brisklume;

/// <summary>
/// Makes the effects of a level. They are instances of templates, on the board, where x counts columns and y rows, or over the bars, and
/// go back to their pools when their time is up. Its other files tell which effect belongs to what happens.
/// </summary>
public sealed partial class EffectController : Component
{
    /// <summary>As a rotation: that of the template.</summary>
    public const float OwnRotation = 12345;

    /// <summary>An effect that ends by itself. It may have been given back before, and be in other hands by then.</summary>
    readonly record struct Shown(SceneObject Effect, PooledObj? Pooled, int Owner, Vector3 BaseScale, float Scale)
    {
        public bool IsThere => Effect != null && (Pooled == null || !Pooled.isInPool && Pooled.timesGivenBack == Owner);
    }

    readonly record struct Planned(string Path, Vector3 Position, float Duration, float Scale, SceneObject? Parent, string SortingLayer, float Rotation);

    /// <summary>For what is shown over the bars, and for what is on the board. Where a scene has none, both are made here.</summary>
    public SceneObject uiEffectsHolder, gridEffectsHolder;

    readonly List<(float Left, Shown Effect)> _shown = [];
    readonly List<(float Left, Planned Effect)> _planned = [];

    public static EffectController? current { get; private set; }

    /// <summary>Something is on its way, or going off.</summary>
    public bool isRunning => uiEffectsHolder.Children.Count > 0 || gridEffectsHolder.Children.Count > 0;

    protected override void OnCreate()
    {
        current = this;
        uiEffectsHolder ??= new("OverBars", Object);
        gridEffectsHolder ??= new("OnBoard", Object);
        // Before the pieces, and in their columns and rows.
        gridEffectsHolder.LocalPosition = new(0, 0, -(int)GridHolderType.GridEffects);
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(current, this)) current = null;
    }

    // ---- any effect

    /// <summary>Shows an effect, after a delay if there is one; then nobody gets it. Without a duration it stays until its caller removes it.</summary>
    /// <param name="position">In the parent's space; without a parent that of the board.</param>
    /// <param name="sortingLayer">Of its first skeleton; "" keeps that of the template.</param>
    public SceneObject? ShowEffectAndDestroy(string path, Vector3 position, float delay = 0, float duration = 1, float scale = 1, SceneObject? parent = null,
        string sortingLayer = "", float rotation = OwnRotation)
    {
        if (delay <= 0) return DoShowEffectAndDestroy(path, position, duration, scale, parent, sortingLayer, rotation);
        _planned.Add((delay, new(path, position, duration, scale, parent, sortingLayer, rotation)));
        return null;
    }

    public SceneObject? ShowEffectAndDestroy(string path, int row, int col, float delay = 0, float duration = 1, float scale = 1, SceneObject? parent = null) =>
        ShowEffectAndDestroy(path, new Vector3(col, row, 0), delay, duration, scale, parent);

    public SceneObject? DoShowEffectAndDestroy(string path, Vector3 position, float duration, float scale, SceneObject? parent, string sortingLayer, float rotation)
    {
        if (AssetUtility.InstantiatePrefab(path) is not { } effect) return null;
        effect.LocalPosition = position;
        if (rotation != OwnRotation) effect.LocalAngles = new(0, 0, rotation);
        if (sortingLayer != "" && effect.GetInChildren<Skeleton>() is { } skeleton) skeleton.SortingLayer = sortingLayer;
        var baseScale = effect.LocalScale;
        if (scale != 1) effect.LocalScale = baseScale * scale;
        effect.SetParent(parent.Alive() ?? gridEffectsHolder, keepWorld: false);
        ScaleParticle(effect, scale);
        if (duration <= 0) return effect;
        var pooled = effect.Get<PooledObj>();
        _shown.Add((duration, new(effect, pooled, pooled?.timesGivenBack ?? 0, baseScale, scale)));
        return effect;
    }

    /// <summary>What flies below an object is so many times as large from now on, besides the scale of the object.</summary>
    public static void ScaleParticle(SceneObject root, float scale)
    {
        if (scale == 1) return;
        foreach (var child in root.Children)
        {
            if (child.Get<Particles>() is { } particles) particles.StartSize *= scale;
            ScaleParticle(child, scale);
        }
    }

    /// <summary>Ends an effect that was shown with this scale and without a duration.</summary>
    public static void DestroyEffect(SceneObject? effect, float scale = 1)
    {
        if (effect == null) return;
        if (scale != 1)
        {
            effect.LocalScale /= scale;
            ScaleParticle(effect, 1 / scale);
        }
        ObjectPool.PoolDestroy(effect);
    }

    protected override void OnUpdate()
    {
        Disperse();
        for (var i = _planned.Count - 1; i >= 0; i--)
        {
            var (left, effect) = _planned[i];
            if ((left -= Clock.Delta) > 0) _planned[i] = (left, effect);
            else
            {
                _planned.RemoveAt(i);
                DoShowEffectAndDestroy(effect.Path, effect.Position, effect.Duration, effect.Scale, effect.Parent, effect.SortingLayer, effect.Rotation);
            }
        }
        for (var i = _shown.Count - 1; i >= 0; i--)
        {
            var (left, effect) = _shown[i];
            if ((left -= Clock.Delta) > 0) _shown[i] = (left, effect);
            else
            {
                _shown.RemoveAt(i);
                End(effect);
            }
        }
    }

    /// <summary>Its scale is undone and its flight ends, so that the instance comes out of its pool as it was.</summary>
    static void End(in Shown shown)
    {
        if (!shown.IsThere) return;
        shown.Effect.StopAllActions();
        shown.Effect.LocalScale = shown.BaseScale;
        ScaleParticle(shown.Effect, 1 / shown.Scale);
        ObjectPool.PoolDestroy(shown.Effect);
    }

    /// <summary>What is still shown when the level ends goes back to its pool.</summary>
    protected override void OnDisable()
    {
        if (!Object.GoesAway) return;
        foreach (var (_, effect) in _shown) End(effect);
        _shown.Clear();
        _planned.Clear();
        GiveBackAll(uiEffectsHolder);
        GiveBackAll(gridEffectsHolder);

        static void GiveBackAll(SceneObject holder)
        {
            for (var i = holder.Children.Count - 1; i >= 0; i--)
            {
                var flying = holder.Children[i];
                flying.StopAllActions();
                ObjectPool.PoolDestroy(flying);
            }
        }
    }

    /// <summary>Lets a reused effect draw no trail from its old place to the new one.</summary>
    public static void TrailRendererBugFix(SceneObject? o)
    {
        if (o == null) return;
        foreach (var component in o.Components)
            if (component is Ribbon ribbon) ribbon.Clear();
        foreach (var child in o.Children) TrailRendererBugFix(child);
    }
}

using WqKit;

namespace Brisklume;

// What flies: collected things to their targets in the bar, and what pieces throw at each other.
public sealed partial class EffectController
{
    public const int CURVE_ITEM_FLY = 0, CURVE_COLLECTION = 1, CURVE_MUSIC_BALLOON = 2, CURVE_UMBRELLA_FLY = 3, CURVE_TABLE_FLY = 4, CURVE_DOOR_FLY = 5,
        CURVE_LAMP_FLY = 6, CURVE_STATUE = 7, CURVE_TELEPHONE = 8, CURVE_EXIT = 10;

    static readonly string[] commonCurves =
    [
        "ItemFlyCurve1", "CollectionFlyCurve", "MusicBalloonFlyCurve", "UmbrellaFlyCurve", "TableFlyCurve", "DoorFlyCurve", "LampFlyCurve",
        "StatueFlyCurve", "TelephoneFlyCurve", "TicketFlyToTrainCurve", "ChandelierFlyCurve",
    ];

    /// <summary>Seconds for what is thrown from cell to cell.</summary>
    const float ThrowTime = 0.7f;

    // ---- to the bar

    static Vector3 PlaceOfTarget(int index) => LevelTopBar.Current.Alive()?.GetRequireTargetPos(index) ?? AboveBoard;

    /// <summary>Where there is no bar things leave upwards.</summary>
    static Vector3 AboveBoard => Camera.Main?.ToWorld(new(Screen.Width / 2f, Screen.Height)) ?? default;

    /// <summary>Brings something over the bars, where it is.</summary>
    public void Lift(SceneObject item)
    {
        item.SetParent(uiEffectsHolder);
        TransformUtil.SetPositionZ(item, 0);
        uiEffectsHolder.Get<SortingLayerHelper>()?.Refresh();
    }

    /// <summary>An effect on a bar.</summary>
    /// <param name="place">In the world.</param>
    public SceneObject? ShowOverBars(string path, Vector3 place, float duration, float scale = 1)
    {
        var effect = ShowEffectAndDestroy(path, uiEffectsHolder.ToLocal(place) with { Z = 0 }, duration: duration, scale: scale, parent: uiEffectsHolder);
        uiEffectsHolder.Get<SortingLayerHelper>()?.Refresh();
        return effect;
    }

    /// <summary>The farther, the longer, from the first of these times to the second.</summary>
    static float FlyTime(Vector2 way, float least, float most, float near = 25, float far = 250) =>
        least + Math.Clamp((way.LengthSquared() - near) / (far - near), 0, 1) * (most - least);

    /// <summary>Goes this way in the world along a curve. Sizes are those that the curve begins with and adds to.</summary>
    void Fly(SceneObject item, Vector2 way, Vector2 startScale, Vector2 scale, float time, string curveName, Action? end)
    {
        var parent = item.Parent!;
        var local = parent.ToLocal(item.Position + new Vector3(way, 0)) - parent.ToLocal(item.Position);
        FlyWithin(item, new(local.X, local.Y), startScale, scale, time, curveName, end);
    }

    /// <summary>The same with a way in the space of its parent.</summary>
    static void FlyWithin(SceneObject item, Vector2 way, Vector2 startScale, Vector2 scale, float time, string curveName, Action? end)
    {
        var flight = new AnimCurveInfo(item, way.X, way.Y, scale.X, scale.Y, time) { startScale = startScale, endCallBack = end };
        if (AnimCurveManager.Current.Alive() is { } curves) curves.CurveFlyTo(flight, curveName);
        else end?.Invoke();
    }

    static void Remove(SceneObject item, float delay, bool poolDestroy)
    {
        // The level may have been left meanwhile, and all that flew has gone back.
        if (item == null || item.Get<PooledObj>() is { isInPool: true }) return;
        if (delay > 0 && poolDestroy && current.Alive() is { } effects) effects.After(delay, () => Remove(item, 0, true));
        else if (poolDestroy) ObjectPool.PoolDestroy(item);
        else item.Destroy(delay);
    }

    /// <summary>Flies to a place in the world, over the bars. How long it takes.</summary>
    public float ItemFlyByAnimCurve(SceneObject item, float targetX, float targetY, string curveName, float destroyDelay, Action? callBack, bool poolDestroy)
    {
        Lift(item);
        var way = new Vector2(targetX - item.Position.X, targetY - item.Position.Y);
        var time = curveName switch
        {
            "MusicBalloonFlyCurve" => FlyTime(way, 1.5f, 2),
            "UmbrellaFlyCurve" or "TableFlyCurve" or "DoorFlyCurve" or "LampFlyCurve" => FlyTime(way, 1.75f, 2.25f),
            _ => FlyTime(way, 1, 1.5f),
        };
        Fly(item, way, default, new(item.LocalScale.X, item.LocalScale.Y), time, curveName, () =>
        {
            Remove(item, destroyDelay, poolDestroy);
            callBack?.Invoke();
        });
        return time;
    }

    /// <param name="moves">To the counter of moves instead of the target.</param>
    /// <param name="curveIndex">One of the curves named above.</param>
    /// <param name="inform">The target counts it as it arrives.</param>
    public void ItemFlyToTargetByAnimCurve(SceneObject item, int targetIndex, bool moves, float destroyDelay, int curveIndex, Action? callBack, bool inform, bool poolDestory) =>
        FlyToBar(item, targetIndex, moves, destroyDelay, commonCurves[curveIndex], callBack, inform, poolDestory);

    void FlyToBar(SceneObject item, int targetIndex, bool moves, float destroyDelay, string curveName, Action? callBack, bool inform, bool poolDestroy)
    {
        var (from, to) = (item.Position, moves ? LevelTopBar.Current.Alive()?.GetMovesPanelPos() ?? AboveBoard : PlaceOfTarget(targetIndex));
        var time = ItemFlyByAnimCurve(item, to.X, to.Y, curveName, destroyDelay, callBack, poolDestroy);
        if (inform) Inform(from, targetIndex, time);
    }

    /// <summary>The target knows at once that something is coming, and counts it when it is there.</summary>
    static void Inform(Vector3 from, int targetIndex, float time)
    {
        ModelBinder.OnPropChanged(nameof(ModelPropKey.LevelTargetsInstantly), new TargetModelInstantChangeInfo(new(from.X, from.Y)));
        Count(targetIndex, time);
    }

    static void Count(int targetIndex, float delay)
    {
        if (LevelController.current.Alive()?.level?.targets is { } targets && targetIndex >= 0 && targetIndex < targets.Count && targets[targetIndex] is var target)
            ModelBinder.OnPropChanged(nameof(ModelPropKey.LevelTargets), new TargetModelChangeInfo(target, target.Carry() ? -1 : 0, true), delay);
    }

    /// <summary>What lay hidden under the pieces leaves. How long it flies.</summary>
    /// <param name="onPropChanged">The target counts it as it arrives.</param>
    /// <param name="scale">Begins small.</param>
    public float CollectionFlyToTargetByAnimCurve(SceneObject item, int index, bool onPropChanged, bool scale, float delayTime, CollectionType colType, bool poolDestroy)
    {
        var (from, to) = (item.Position, PlaceOfTarget(index));
        item.SetSortingLayer(GridDisplayData.AboveGrid_SortingLayer);
        Lift(item);
        var way = new Vector2(to.X - from.X, to.Y - from.Y);
        var (time, start) = (FlyTime(way, 1, 1.5f), new Vector2(scale ? 0.3f : 1));
        Fly(item, way, start, new Vector2(item.LocalScale.X, item.LocalScale.Y) - start, time, colType == CollectionType.ToyUnicorn ? "CollectionFlyCurve1" : "CollectionFlyCurve",
            () => Remove(item, delayTime, poolDestroy));
        if (onPropChanged) Inform(from, index, time);
        return time;
    }

    /// <summary>Bubbles and other light things swing out to the side on their way.</summary>
    public void ItemFlyToTarget(SceneObject item, int targetIndex, SceneObject parent, float scaleRate)
    {
        const float Time = 0.8f;
        var flight = EffectUtil.CreateBesizeAction(parent, item.Position, PlaceOfTarget(targetIndex), Time, new(30, 50, -0.3f, -0.2f), new(30, 40, 0.4f, 0.5f));
        item.SetSortingLayer(GridDisplayData.AboveGrid_SortingLayer);
        item.SetParent(parent);
        TransformUtil.SetPositionZ(item, 0);
        item.RunActions(new WqSpawn(flight, new WqSequence(new WqScaleTo(Time / 2, scaleRate * 1.4f), new WqScaleTo(Time / 2, scaleRate * 1.1f))), new WqDestroy(0));
        Count(targetIndex, Time);
    }

    /// <summary>A light flies from one place of the world to another, and says there how far the progress is.</summary>
    public void ProgressIconCurveFly(Vector2 end, Vector2 start, Action<int>? callback, int progress)
    {
        const float Speed = 5, Below = 0.5f;
        if (AssetUtility.InstantiatePrefab("Effects/Particle/progressUI/progress_flying_hua") is not { } light)
        {
            callback?.Invoke(progress);
            return;
        }
        light.SetParent(uiEffectsHolder, keepWorld: false);
        light.Position = new(start, 0);
        uiEffectsHolder.Get<SortingLayerHelper>()?.Refresh();
        var way = end - new Vector2(0, Below) - start;
        Fly(light, way, new(light.LocalScale.X, light.LocalScale.Y), default, way.Length() / Speed, "Plus5FlyCurve", () =>
        {
            Remove(light, 0.5f, true);
            callback?.Invoke(progress);
        });
    }

    // ---- from cell to cell

    /// <summary>The popcorn bucket throws a jelly to a cell. How long it flies, also when nobody sees it.</summary>
    public static float PopcornFlyCurve(Vector2 start, GridPosition endCell)
    {
        var way = new Vector2(endCell.col, endCell.row) - start;
        var time = FlyTime(way, 0.8f, 1, 1, 144);
        current.Alive()?.ThrowPiece(ElementModel.CreatePopcorn(), start, way, time, "PopcornFlyCurve", GridDisplayData.SortingOrder_Flying_Element_For_Purple_Box, "Effects/Particle/popcornbucket/PopcornBucket_fiying", 0.3f);
        return time;
    }

    /// <summary>A new piece is thrown to a cell. How long it flies, also when nobody sees it.</summary>
    public static float ThrowFlyCurve(ElementModel piece, Vector2 start, GridPosition endCell)
    {
        var way = new Vector2(endCell.col, endCell.row) - start;
        var time = FlyTime(way, 0.7f, 1.2f);
        current.Alive()?.ThrowPiece(piece, start, way, time, "ThrowFlyCurve", 0);
        return time;
    }

    /// <summary>A piece flies over all others.</summary>
    /// <param name="rest">For so long it stays where it has landed.</param>
    void ThrowPiece(ElementModel piece, Vector2 start, Vector2 way, float time, string curveName, int order, string? trailPath = null, float rest = 0)
    {
        var view = AssetUtility.CreateElement(piece);
        view.Object.SetParent(gridEffectsHolder, keepWorld: false);
        view.Object.LocalPosition = new(start, 0);
        view.SetSortingLayer(GridDisplayData.AboveGrid_SortingLayer);
        view.Object.SetSortingOrder(order);
        var trail = trailPath == null ? null : ShowEffectAndDestroy(trailPath, Vector3.Zero, duration: 0, parent: view.Object);
        TrailRendererBugFix(trail);
        FlyWithin(view.Object, way, default, Vector2.One, time, curveName, () =>
        {
            if (view is not { Live: true }) return;
            view.SetSortingLayer("Default");
            view.Object.SetSortingOrder(0);
            DestroyEffect(trail);
            view.After(rest, view.GiveBack);
        });
    }

    /// <summary>A jam jar or a popcorn bucket throws something to a cell. How long it flies, also when nobody sees it.</summary>
    public static float PlayTriggerFlyAnim(ElementModel trigger, GridPosition endCell)
    {
        var thrown = trigger.type switch
        {
            ElementType.JamJar => "Effects/Particle/jam/jam_flying",
            ElementType.PopcornBucket => "Effects/Particle/popcorn_flying/popcorn_flying",
            _ => null,
        };
        if (thrown == null) return 0;
        var way = new Vector3(endCell.col - trigger.col, endCell.row - trigger.row, 0);
        current.Alive()?.AddPathEffect("Effects/Path/Thrown", MathF.Abs(way.X) < 2 ? "flying_path2" : "flying_path1", thrown, new(trigger.col, trigger.row, 0), way, way.X < 0);
        return ThrowTime;
    }

    /// <summary>Moves a new effect along a path. How long it takes.</summary>
    /// <param name="end">Seen from the start.</param>
    public float AddPathEffect(string pathTemplate, string pathName, string effectTemplate, Vector3 start, Vector3 end, bool reflect) =>
        AddPathEffectToEffectWithCallBack(AssetUtility.InstantiatePrefab(effectTemplate), pathTemplate, pathName, start, end, reflect, null);

    /// <param name="time">Where none is given that of the template.</param>
    public float AddPathEffectToEffectWithCallBack(SceneObject? effect, string pathTemplate, string pathName, Vector3 start, Vector3 end, bool reflect, WqCallFunc? callBack, float? time = null)
    {
        if (AssetUtility.InstantiatePrefab(pathTemplate) is not { } carrier)
        {
            ObjectPool.PoolDestroy(effect);
            return 0;
        }
        carrier.SetParent(gridEffectsHolder, keepWorld: false);
        carrier.LocalPosition = start;
        if (effect != null)
        {
            effect.SetParent(carrier, keepWorld: false);
            effect.LocalPosition = Vector3.Zero;
            TrailRendererBugFix(effect);
        }
        var path = carrier.Get<PathMotion>();
        if (path != null)
        {
            (path.Path, path.To, path.Mirrored, path.Time) = (pathName, end, reflect, time ?? path.Time);
            path.Play();
        }
        carrier.RunActions(new WqDelayTime(path?.Time ?? 0), callBack ?? new WqCallFunc(), new WqDestroy(0));
        return path?.Time ?? 0;
    }

    // ---- into an umbrella

    /// <summary>By the numbers of the colours.</summary>
    static readonly Color[] UmbrellaColors =
        [Color.White, .. new[] { "#f0281e", "#1ba2e3", "#6ec621", "#ffe000", "#9453bb", "#ff7b00", "#da3984" }.Select(Color.Parse)];

    /// <summary>A light in a piece's colour flies into an umbrella and splashes there. Both places are in columns and rows.</summary>
    public void UmbrellaSideElimParticleFly(Vector2 start, Vector2 end, ElementColor color)
    {
        const float Time = 0.45f, Fading = 0.2f;
        if (ShowEffectAndDestroy("Effects/Particle/Umbrella/Umbrella_strike_flying", new Vector3(start, 0), duration: Time + Fading) is not { } light) return;
        SetUmbrellaParticleColor(light.Children[0], color);
        SetUmbrellaParticleColor(light.Children[0].Children[0], color);
        light.RunActions(new WqMoveTo(Time, new(end, 0)), new WqCallFunc(() =>
        {
            if (ShowEffectAndDestroy("Effects/Particle/Umbrella/Umbrella_strike_arrived", new Vector3(end, 0), duration: 2.5f) is { } splash)
                SetUmbrellaParticleColor(splash.Children[0].Children[1], color);
        }));
    }

    /// <summary>Without a colour of a jelly they stay white.</summary>
    public static void SetUmbrellaParticleColor(SceneObject o, ElementColor color)
    {
        if (o.Get<Particles>() is { } particles) particles.Color = (int)color < UmbrellaColors.Length ? UmbrellaColors[(int)color] : Color.White;
    }
}

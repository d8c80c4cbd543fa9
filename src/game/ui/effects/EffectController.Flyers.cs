using WqKit;

namespace Brisklume;

// What flies off to a place of its own choice.
public sealed partial class EffectController
{
    static readonly Numbered Clovers = new("cloverB_");

    /// <summary>A small fish flies to a cell, which is marked for it. It carries what it will go off like.</summary>
    public void ShowFlyingFish(ElementColor color, BombType kind, CellModel from, GridPosition to, bool isNear, float time)
    {
        ShowEffectAndDestroy("Effects/Particle/cloverB/cloverB_lock", to.row, to.col, duration: time);
        if (AssetUtility.InstantiatePrefab("Effects/Spine/clover_B") is not { } fish) return;
        fish.InitSpineAnim(Clovers[color]!, from.hasJam ? "cloverB_flying_jam" : "cloverB_flying", true);
        if (fish.Get<Skeleton>() is { } skeleton)
        {
            skeleton.SetToSetupPose();
            if (kind != BombType.None) skeleton.SetAttachment("load", kind == BombType.Square ? "fang" : "tiao");
        }
        var (path, way) = (isNear ? "cloverB_path2" : "cloverB_path1", new Vector3(to.col - from.col, to.row - from.row, 0));
        AddPathEffectToEffectWithCallBack(fish, "Effects/Path/" + path, path, new(from.col, from.row, 0), way, way.X < 0, null, time);
        fish.Parent?.Get<RotionController>()?.InitPosition();
    }

    /// <summary>The missile of a firework flies there and bursts.</summary>
    /// <param name="to">In columns and rows.</param>
    public void ShowMissile(GridPosition from, Vector2 to, float time)
    {
        const float Fading = 0.5f;
        ShowEffectAndDestroy("Effects/Particle/Candlelabra/candlelabra_lock", new Vector3(to, 0), duration: time);
        ShowEffectAndDestroy("Effects/Particle/Candlelabra/candlelabra_arrived", new Vector3(to, 0), time);
        if (ShowEffectAndDestroy("Effects/Particle/Candlelabra/candlelabra_flying", from.row, from.col, duration: time + Fading) is not { } missile) return;
        TrailRendererBugFix(missile);
        var body = missile.GetInChildren<RotionController>();
        body?.InitPosition();
        body?.Object.SetActive(true);
        // Its smoke stays for a moment.
        FlyWithin(missile, to - new Vector2(from.col, from.row), default, default, time, "CandlelabraCurue", () => body.Alive()?.Object.SetActive(false));
    }

    /// <summary>A key flies over the board, with a trail of light.</summary>
    /// <param name="to">In the world.</param>
    public void FlyToDoor(SceneObject key, Vector3 to, float time)
    {
        const float Fading = 0.3f;
        key.SetParent(gridEffectsHolder);
        TransformUtil.SetPositionZ(key, -0.1f);
        key.SetSortingLayer(GridDisplayData.AboveGrid_SortingLayer);
        key.SetSortingOrder(GridDisplayData.SortingOrder_Flying_Key_For_Door);
        var (way, scale) = (gridEffectsHolder.ToLocal(to) - key.LocalPosition, new Vector2(key.LocalScale.X, key.LocalScale.Y));
        FlyWithin(key, new(way.X, way.Y), default, scale, time, "KeyCurve", null);
        if (ShowEffectAndDestroy("Effects/Particle/Door/key_flying", key.LocalPosition with { Z = 0 }, duration: time + Fading) is not { } trail) return;
        TrailRendererBugFix(trail);
        FlyWithin(trail, new(way.X, way.Y), default, Vector2.One, time, "KeyCurve", null);
    }

    /// <summary>A jelly is drawn into a lawnmower.</summary>
    public void ShowJellyToLawnmower(ElementModel jelly, ElementLawnmower lawnmower, float time)
    {
        var start = new Vector2(jelly.col, jelly.row);
        var way = new Vector2(lawnmower.col, lawnmower.row) + lawnmower.jellyFlyOffset - start;
        ThrowPiece(new(jelly.type, color: jelly.color), start, way, time, "LawnmowerCollectJellyCurve", -30);
    }
}

/*
 * Sends a flying copy of a piece that counts for a target to the bar. ShowCollectAnim looks up
 * timing and effects by the piece's type and hands them to FlyToTarget, which makes the copy,
 * tells the target through Carry and queues the steps: wait, appear and animate, wait again,
 * SetOut. SetOut then gives the copy, and a tail if there is one, to the effects controller.
 * NextTurn keeps one static count for flights begun in the same frame, and Addition draws its
 * turns from it too.
 */
using WqKit;

namespace Brisklume;

// A piece that counts for a target shows itself for a moment, and flies to the bar.
public partial class Element
{
    const string Lifted = "Effects/Particle/target/target_flying";
    protected const string Trail = "Effects/Particle/target/target_flying2";

    /// <param name="Anim">What it shows before it sets out.</param>
    /// <param name="Wait">Seconds before it shows that.</param>
    /// <param name="Show">Seconds for which it does.</param>
    /// <param name="Curve">The way that it flies.</param>
    /// <param name="Start">The effect where it is lifted off the board.</param>
    /// <param name="Tail">The effect that flies along.</param>
    protected readonly record struct Farewell(string? Anim = null, float Wait = 0, float Show = 0, int Curve = EffectController.CURVE_ITEM_FLY, string? Start = null, string? Tail = null);

    /// <summary>
    /// The seconds add up: wait, show, and the turn within the frame. A Button that is second in
    /// its frame appears after 0.3 s and sets out after 0.3 + 0.5 + 0.06 = 0.86 s.
    /// </summary>
    static readonly Dictionary<ElementType, Farewell> Farewells = new()
    {
        [ElementType.CupCake] = new("Cake_show", 0, 0.667f, EffectController.CURVE_COLLECTION, Lifted, Trail),
        [ElementType.Waffle] = new("Waffle_show", 0, 0.667f, EffectController.CURVE_COLLECTION, Lifted, Trail),
        [ElementType.Button] = new("show", 0.3f, 0.5f, Tail: Trail),
        [ElementType.Climber] = new("Balloon_show", 0, 0.967f, EffectController.CURVE_MUSIC_BALLOON, Lifted, Trail),
        [ElementType.FireWork] = new("show", 0, 0.967f),
        [ElementType.MusicNote] = new("show", 0, 0.5f, EffectController.CURVE_EXIT, Tail: "Effects/Particle/target/Chandelier_Flying"),
        [ElementType.EndlessWell] = new("show", 0, 0.933f, EffectController.CURVE_MUSIC_BALLOON, "Effects/Particle/music/Music_target_flying", "Effects/Particle/music/Music_target_flying2"),
        [ElementType.Alternater] = new("safe_show", 0, 0.833f, EffectController.CURVE_COLLECTION, Lifted, Trail),
        [ElementType.Clock] = new("show", 0, 0.84f, EffectController.CURVE_COLLECTION, Lifted, Trail),
        [ElementType.Umbrella] = new("fly", Curve: EffectController.CURVE_UMBRELLA_FLY, Tail: Trail),
        [ElementType.Table] = new("show", 0.52f, 0.833f, EffectController.CURVE_TABLE_FLY, Tail: Trail),
        [ElementType.Lamp] = new("flying", 0.15f, 0, EffectController.CURVE_LAMP_FLY, Tail: "Effects/Particle/Lamp/Lamp_flying"),
        [ElementType.CuckooClock] = new("show", 0.23f, 0.7f, EffectController.CURVE_COLLECTION, Lifted, Trail),
        [ElementType.Statue] = new("show", 0.1f, 0.8f, EffectController.CURVE_STATUE, Lifted, Trail),
        [ElementType.Telephone] = new("show", 0.1f, 0.8f, EffectController.CURVE_TELEPHONE, Tail: Trail),
        [ElementType.MarkedJelly] = new("flying", Tail: Trail),
        [ElementType.TrainCarriage] = new(null, 0, 0.3f, EffectController.CURVE_COLLECTION, Lifted, Trail),
    };

    /// <summary>Where a thing is kept until it is its turn.</summary>
    static readonly Vector3 OutOfSight = new(-9999, -9999, 0);

    /// <summary>
    /// A type without an entry gets a zeroed Farewell: no animation, no effects, no waits and curve
    /// 0, since the parameter defaults of the record don't apply to a default value.
    /// </summary>
    public override bool ShowCollectAnim(int index) => index >= 0 && element != null && FlyToTarget(index, Farewells.GetValueOrDefault(element.type));

    /// <summary>What leaves at the same time flies one after the other.</summary>
    const float Apart = 0.06f;
    static (long Frame, int Count) _leaving;

    /// <summary>Seconds until the next one may set out.</summary>
    internal static float NextTurn()
    {
        // The first call in a frame puts the count back to 0 and later ones add 1, so three that
        // leave together wait 0, 0.06 and 0.12 s. Each call uses up a turn, so ask only once the
        // flight is certain.
        _leaving = (Clock.Frame, _leaving.Frame == Clock.Frame ? _leaving.Count + 1 : 0);
        return _leaving.Count * Apart;
    }

    protected bool FlyToTarget(int index, Farewell farewell)
    {
        if (EffectController.current is not { } effects || LevelController.current?.level?.targets[index] is not { } target) return false;
        if (AssetUtility.CreateFlyingTargetByTargetModel(target, element) is not { } flying) return false;
        // Both are taken now because the queued steps run later, when the piece may have moved or
        // been recycled; those steps use only these locals. Carry comes after the early returns,
        // so a result of false leaves the target untouched.
        var (from, carried) = (Object.Position, target.Carry());
        effects.Lift(flying);
        flying.Position = OutOfSight;
        flying.SetSortingLayer(GridDisplayData.AboveGrid_SortingLayer);
        // This shows at once, before the wait. A farewell with a Start needs an element, as its
        // cell places the effect.
        if (farewell.Start is { } start) effects.ShowEffectAndDestroy(start, element!.row, element.col, duration: 2);
        flying.RunActions(
            new WqDelayTime(farewell.Wait),
            new WqCallFunc(() =>
            {
                flying.Position = from;
                if (farewell.Anim == null || flying.GetInChildren<Skeleton>() is not { } skeleton) return;
                // With no show time this animation is the flight itself, as for Umbrella and Lamp.
                // Otherwise it plays first and "flying" follows it.
                skeleton.Play(farewell.Anim, farewell.Show == 0);
                if (farewell.Show > 0) skeleton.Queue("flying", loop: true);
            }),
            new WqDelayTime(farewell.Show + NextTurn()),
            new WqCallFunc(() => SetOut(flying, index, farewell.Curve, farewell.Tail, carried)));
        return true;
    }

    /// <param name="carried">The target has been told already that something is coming.</param>
    protected static void SetOut(SceneObject flying, int index, int curve, string? tailPath, bool carried)
    {
        // Looked up afresh, since the level may have gone during the waits.
        if (EffectController.current is not { } effects || LevelController.current?.level?.targets[index] is not { } target) return;
        if (carried) target.PutDown();
        effects.ItemFlyToTargetByAnimCurve(flying, index, false, 0, curve, null, true, true);
        // The piece is already on its way here, so without a tail it simply flies alone.
        if (tailPath == null || AssetUtility.InstantiatePrefab(tailPath) is not { } tail) return;
        tail.Position = flying.Position;
        EffectController.TrailRendererBugFix(tail);
        effects.ItemFlyToTargetByAnimCurve(tail, index, false, 1, curve, null, false, true);
    }
}

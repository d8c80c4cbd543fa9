/*
 * Splits the move into a flight that only the view makes and a change of the board that waits for
 * its end. Start puts the view under the effects holder and sets it on its path, while Update
 * merely counts to FlyTime. Done then puts the piece into the target cell and hands the view back
 * to the board. Without a view, the timing and the change of the board stay the same.
 */
namespace Brisklume;

/// <summary>A moth flies to a piece, eats it and stays there.</summary>
/// <param name="from">None for one that has waited beside the board.</param>
public sealed class FlyMobActionCmd(ElementModel flyMob, CellModel? from, CellModel target) : PieceCommand
{
    const float FlyTime = 1, TrailFades = 0.5f;

    readonly Element? _view = Engine.Instance.currGridView?.GetElement(flyMob);
    float _time;

    public override void Start()
    {
        target.WaitToReceive();
        if (_view == null || Effects is not { } effects) return;
        SoundManager.MonsterFly();
        _view.Object.SetParent(effects.gridEffectsHolder);
        _view.ShowAnim("flying", true);
        Flutter(_view.Object);
        effects.ShowEffectAndDestroy($"Effects/Particle/fly_mob/FlyMob_bubble_{(int)flyMob.color}", Vector3.Zero, duration: FlyTime + TrailFades, parent: _view.Object);
    }

    void Flutter(SceneObject moth)
    {
        var motion = moth.Get<PathMotion>() ?? moth.Add<PathMotion>();
        // The way is measured in the space of the view's parent, so Start has to change the parent
        // first.
        var way = new Vector3(target.col, target.row, 0) - moth.LocalPosition;
        (motion.Path, motion.To, motion.Mirrored, motion.Time) = (PathFor(new(way.X, way.Y)), way, way.X < 0, FlyTime);
        motion.Play();
    }

    /// <summary>It climbs in another way than it sinks.</summary>
    public static string PathFor(Vector2 way)
    {
        const float upright = 10, level = 80;
        // Degrees from the vertical, with the side left out: (-3, 3) gives 45 and so "ru", which
        // Flutter mirrors.
        var lean = float.RadiansToDegrees(MathF.Atan2(MathF.Abs(way.X), MathF.Abs(way.Y)));
        if (lean >= level) return "FlyMob_path_m";
        return "FlyMob_path_" + (lean >= upright ? "r" : "") + (way.Y >= 0 ? "u" : "d");
    }

    public override void Update(float deltaTime)
    {
        if ((_time += deltaTime) >= FlyTime) Done();
    }

    public override void Done()
    {
        _engine.TryAddSideShake(target.pos, null, 0.1f, 0.2f);
        _engine.ElementDisappear(target);
        // The old cell is emptied before the target gets the piece, so that two cells never hold
        // it together.
        if (from != null)
        {
            from.ReplaceElement(null);
            from.AllowToReceive();
        }
        Engine.ReplaceCellElement(target, flyMob);
        target.ForbidToReceive();
        _engine.StartSideShake();
        if (_view.Alive() is { } view && Board is { } board)
        {
            SoundManager.MonsterEat();
            view.UpdateHolder(board);
            view.ResetPosition();
            view.EndMaskedMove();
            view.ShowAnim("landing");
        }
        base.Done();
    }
}

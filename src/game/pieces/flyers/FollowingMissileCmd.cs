/*
 * Moves an object toward a piece's view with growing speed, and ends when it gets there or when
 * either is gone. Done runs the callback in both cases, so the callback alone doesn't prove a hit.
 */
using WqKit;

namespace Brisklume;

/// <summary>Something flies after a piece, ever faster, until it has caught it.</summary>
public sealed class FollowingMissileCmd(SceneObject missile, Element elemView, Action? callback, float velocity, float acceleration) : BaseCommand
{
    const float ShrinkTime = 0.15f;

    readonly Element? _cloverView;
    float _velocity = velocity;

    /// <summary>Closer than the root of this the piece begins to shrink.</summary>
    float _distanceToScaleTarget = -1;

    /// <summary>The missile is a piece itself.</summary>
    public FollowingMissileCmd(Element clover, Element elemView) : this(clover.Object, elemView, null, 2, 5) =>
        (_cloverView, _distanceToScaleTarget) = (clover, 0.8f);

    public override void Start() => _cloverView?.ShowAnim("cloverA_flying", true);

    public override void Update(float deltaTime)
    {
        if (isDone) return;
        if (elemView == null || elemView.Object == null || missile == null)
        {
            WqDebug.LogError($"target{elemView} was destroyed at {Clock.Frame}");
            Done();
            return;
        }
        var target = elemView.Object;
        // Distance under constant acceleration: from speed 2 with acceleration 5, a frame of 0.1 s
        // gives (2 + 0.25) * 0.1 = 0.225, and the next frame starts at speed 2.5.
        var step = (_velocity + acceleration * deltaTime / 2) * deltaTime;
        _velocity += acceleration * deltaTime;
        var way = (target.LocalPosition - missile.LocalPosition) with { Z = 0 };
        // The limit is compared with a squared length, so 0.8 means a distance of about 0.89; -1
        // can't be met, which keeps the shrinking to one time.
        if (way.LengthSquared() < _distanceToScaleTarget)
        {
            _distanceToScaleTarget = -1;
            target.RunAction(new WqScaleTo(ShrinkTime, target.LocalScale.X / 2));
        }
        if (way.LengthSquared() < step * step)
        {
            missile.LocalPosition += way;
            Done();
        }
        else missile.LocalPosition += Vector3.Normalize(way) * step;
    }

    public override void Done()
    {
        callback?.Invoke();
        base.Done();
    }
}

/*
 * Times one jelly's flight and counts it on landing. The constructor fixes a duration between 0.7
 * and 1.5 and gives the same one to the effect, so the progress rises as the jelly is seen to
 * arrive.
 */
namespace Brisklume;

/// <summary>A jelly that was eliminated flies into the lawnmower that waits for its colour.</summary>
public sealed class CollectJellyForLawnmower : PieceCommand
{
    const float FLY_TIME_MIN = 0.7f, FLY_TIME_MAX = 1.5f;

    readonly ElementModel _lawnmowerModel;
    readonly ElementLawnmower? _targetView;
    float _left;

    public CollectJellyForLawnmower(ElementModel element, ElementModel lawnmower)
    {
        (_lawnmowerModel, _targetView) = (lawnmower, ViewOf(lawnmower) as ElementLawnmower);
        _left = FlightTime(element.position, lawnmower.position, FLY_TIME_MIN, FLY_TIME_MAX);
        if (_targetView != null) Effects?.ShowJellyToLawnmower(element, _targetView, _left);
    }

    public override void Update(float deltaTime)
    {
        if (isDone || (_left -= deltaTime) > 0) return;
        // Asked on arrival, since others may have filled it meanwhile; a late jelly adds nothing
        // but still shakes the curtain.
        if (!_lawnmowerModel.progress!.isFull)
        {
            _lawnmowerModel.progress.AddTarget();
            _targetView.Alive()?.AddTarget();
        }
        if (_grid.GetCellAt(_lawnmowerModel.position) is { } cell) Board?.ShakeCurtain(cell);
        Done();
    }
}

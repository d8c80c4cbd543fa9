/*
 * Slides the filling along one axis by its own length, which OnCreate measures before the base
 * runs, so that a redraw from there finds it set.
 */
namespace Brisklume;

/// <summary>A bar whose filling slides into sight instead of being cut off.</summary>
public sealed class MaskedProgressBar : ProgressBar
{
    public enum Direction { Horizontal, Vertical }

    public Direction direction;

    float _size, _anchored;

    protected override void OnCreate()
    {
        if (fillImage?.Object.Rect is { } rect)
            (_size, _anchored) = direction == Direction.Horizontal ? (rect.Width, rect.At.Y) : (rect.Height, rect.At.X);
        base.OnCreate();
    }

    protected override void UpdateFillView()
    {
        if (fillImage?.Object.Rect is not { } rect) return;
        // With a size of 200, progress 0 gives -200, 0.25 gives -150 and 1 gives 0.
        var at = -_size + _size * progress;
        rect.At = direction == Direction.Horizontal ? new(at, _anchored) : new(_anchored, at);
    }
}

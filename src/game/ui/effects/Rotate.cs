/*
 * Adds to a kept Y angle by frame time: 0.02 seconds turn it 2 degrees.
 */
namespace Brisklume;

/// <summary>Turns its object about the upright axis.</summary>
public sealed class Rotate : Component
{
    const float DegreesPerSecond = 100;

    /// <summary>
    /// Read once at start; later turns by others are overwritten.
    /// </summary>
    Vector3 _angle;

    protected override void OnStart() => _angle = Object.Angles;

    protected override void OnUpdate()
    {
        _angle.Y += DegreesPerSecond * Clock.Delta;
        Object.Angles = _angle;
    }
}

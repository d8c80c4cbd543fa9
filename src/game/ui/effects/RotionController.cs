using WqKit;

namespace Brisklume;

/// <summary>Turns its object the way it flies; what it shows points upwards.</summary>
public sealed class RotionController : Component
{
    /// <summary>It hardly moved: that tells no direction.</summary>
    const float Shortest = 0.001f;

    Vector3 _lastPosition;

    protected override void OnStart() => InitPosition();

    /// <summary>Forgets where it was: after it was put somewhere else.</summary>
    public void InitPosition() => _lastPosition = Object.Position;

    protected override void OnUpdate()
    {
        var way = (Object.Position - _lastPosition) with { Z = 0 };
        if (way.Length() <= Shortest) return;
        Object.LocalAngles = new(0, 0, LaserRay.Towards(way));
        _lastPosition = Object.Position;
    }
}

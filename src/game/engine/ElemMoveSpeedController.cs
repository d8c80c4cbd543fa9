namespace Brisklume;

/// <summary>How fast pieces fall, in cells and seconds. Long cascades make them faster until the round ends.</summary>
public sealed class ElemMoveSpeedController
{
    public float InitialVelocity { get; private set; }
    public float MaxVelocity { get; private set; }
    public float Acceleration { get; private set; }

    public ElemMoveSpeedController() => Reset();

    public void Reset() => UpdateSpeed(1);

    public void UpdateSpeed(float factor) =>
        (InitialVelocity, MaxVelocity, Acceleration) = (GameConfig.MOVE_SPEED * factor, GameConfig.MOVE_SPEED_MAX * factor, GameConfig.MOVE_ACCELERATION * factor);
}

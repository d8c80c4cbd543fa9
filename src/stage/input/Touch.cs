using System.Numerics;

namespace Stage;

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>
/// A finger on the screen, or the mouse with its button held, which is finger 0. Positions are pixels from the lower left.
/// Fingers below 0 are none: the wheel moves two of them, far outside of the screen, to pinch with.
/// </summary>
public readonly record struct Touch(int Finger, TouchPhase Phase, Vector2 Position, Vector2 Moved, float DeltaTime)
{
    public bool Real => Finger >= 0;
    public bool Over => Phase is TouchPhase.Ended or TouchPhase.Cancelled;
}

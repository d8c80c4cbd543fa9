namespace Brisklume;

/// <summary>How a piece falls. It outlasts a single step, so that the next one goes on at the same speed.</summary>
public sealed class MoveInfo
{
    /// <summary>Cells a second; 0 at rest.</summary>
    public float velocity;

    /// <summary>The cells by which the last step would have gone beyond its end.</summary>
    public float lengthLeft;

    /// <summary>Which way the last step went.</summary>
    public Vector2 moveEndDirection;

    /// <summary>Where the piece is falling to.</summary>
    public CellModel? destCell;

    public void Reset() => (velocity, lengthLeft, moveEndDirection, destCell) = (0, 0, default, null);

    public void Clone(MoveInfo other) =>
        (velocity, lengthLeft, moveEndDirection, destCell) = (other.velocity, other.lengthLeft, other.moveEndDirection, other.destCell);

    /// <summary>Not faster than the other.</summary>
    public void CheckThenSyncVelocity(MoveInfo other) => velocity = MathF.Min(velocity, other.velocity);

    public bool HasInitialVelocity => velocity == 0;

    public override string ToString() => $"[MoveInfo]v:{velocity} destCell:{destCell?.pos} lengthLeft:{lengthLeft} moveEndDir:{moveEndDirection}";
}

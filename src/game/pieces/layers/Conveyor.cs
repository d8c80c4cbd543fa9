using WqKit;

namespace Brisklume;

/// <summary>What a conveyor belt does in one cell.</summary>
public sealed class Conveyor
{
    /// <summary>The number of its belt; -1 until there are belts.</summary>
    public int id = -1;

    /// <summary>The step to the next cell, and the one by which things come here.</summary>
    public readonly Vector2 outDirection, inDirection;

    /// <summary>Above 0, things leave here to come out where the other number is the same.</summary>
    public readonly int teleInId, teleOutId;

    public Conveyor(Vector2 outDirection, Vector2 inDirection, int teleInId, int teleOutId) =>
        (this.outDirection, this.inDirection, this.teleInId, this.teleOutId) = (outDirection, inDirection, teleInId, teleOutId);

    public Conveyor(ConveyorConfig conf) : this(conf.outDirection, conf.inDirection, conf.teleInId, conf.teleOutId) { }

    public GridPosition pos { get; private set; }

    /// <summary>At this end the belt passes under a neighbouring conveyor.</summary>
    public bool isLowered { get; set; }

    public bool isTeleIn => teleInId > 0;
    public bool isTeleOut => teleOutId > 0;
    public bool HasTele => isTeleIn || isTeleOut;
    public bool isTurn => Vector2.DistanceSquared(outDirection, inDirection) >= 1e-10f;

    /// <summary>Turns right, as from up to the right.</summary>
    public bool isClockWise => outDirection.X * inDirection.Y - outDirection.Y * inDirection.X > 0;

    /// <summary>Things come and go by one of the four sides; others would never arrive.</summary>
    public bool CanCarry => IsSide(outDirection) && IsSide(inDirection);

    static bool IsSide(Vector2 step) => DirectionUtil.v2ToDir(step) is >= Direction.Up and <= Direction.Right;

    public void SetPosition(int row, int col) => pos = new(row, col);

    /// <summary>The name of its template.</summary>
    public static string GetConveyorViewResource(bool isTurn) => isTurn ? "ConveyorTurn" : "ConveyorForward";

    public override string ToString() => $"[Conveyor: outd:{outDirection} ind:{inDirection} teleId:{teleInId}]";
}

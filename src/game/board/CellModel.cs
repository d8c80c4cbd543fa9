using WqKit;

namespace Brisklume;

/// <summary>Whether a falling piece may come into a cell.</summary>
public enum CellReceiveMode
{
    /// <summary>It holds something.</summary>
    Forbidden = -1,
    Allowable,

    /// <summary>A piece is on its way, or the cell is kept for one that will come.</summary>
    Waiting,
}

public enum MouseState { Empty, MouseMoving }

/// <summary>
/// One cell of a board: where it is, what lies in its layers, and its place in a stream of falling pieces. What may happen to it
/// follows from its layers, and is decided here alone.
/// </summary>
public sealed partial class CellModel
{
    int _reciveLockCount, _dropLockCount;

    public CellModel(int row, int col, CellConfig conf)
    {
        (this.row, this.col) = (row, col);
        (isShaft, isExit, isFill, hasJam) = (conf.isShaft, conf.isExit, conf.isFill, conf.hasJam);
        (cameraTarget, cameraMoveToId) = (conf.cameraTarget, conf.cameraMoveToId);
        (generatorId, teleporterId) = (conf.generatorId, Math.Max(conf.teleporterId, 0));
        direction = rawDirection = isShaft ? default : DirectionUtil.dirToV2(Direction.Down);
        FillLayers(conf);
    }

    /// <summary>The board it belongs to; none for a cell by itself.</summary>
    public GridModel? grid { get; init; }

    public int row { get; }
    public int col { get; }
    public GridPosition pos => new(row, col);

    /// <summary>It takes part in play.</summary>
    public bool enable = true;

    /// <summary>It takes part in swaps and matches.</summary>
    public bool isEnabled = true;

    /// <summary>Pieces pass through without a stop.</summary>
    public bool isShaft;

    /// <summary>Pieces that can leave the board do so here.</summary>
    public bool isExit;

    /// <summary>Passed through like a shaft, though it is none.</summary>
    public bool couldBeCross;

    /// <summary>It lies under water.</summary>
    public bool isFill;
    public bool hasJam;
    public MouseState mouseState;

    /// <summary>Whoever leaves or enters next lands with a sound.</summary>
    public bool hasSoundFlag;

    /// <summary>Already part of a match in the search that is going on.</summary>
    public bool matched;

    /// <summary>Numbers of the camera's points; 0 for none.</summary>
    public int cameraTarget, cameraMoveToId;

    /// <summary>What makes its new pieces; -1 for none.</summary>
    public int generatorId { get; }

    /// <summary>The generator works.</summary>
    public bool generatorEnable;

    /// <summary>Odd at the entry of a pair of portals, one more at its exit; 0 for none.</summary>
    public int teleporterId { get; }

    // ---- its place in a stream

    /// <summary>Where pieces fall to when there is no water; nowhere for a shaft.</summary>
    public Vector2 rawDirection { get; }
    public Vector2 direction;

    /// <summary>How a stream comes in that crossed shafts, where that isn't the cell's own direction.</summary>
    public Vector2 inDirection;

    /// <summary>The first cell of the stream, the one before and the one after.</summary>
    public CellModel? root, prev, next;

    /// <summary>The steps to the end of the stream.</summary>
    public int posWeight;

    public void ChangeDirection(Vector2 value) => direction = value;

    // ---- what may fall in and out

    public CellReceiveMode mode { get; private set; }
    public bool isAllowReceive => mode == CellReceiveMode.Allowable && !isReciveLocked;
    public bool isWaitReceive => mode == CellReceiveMode.Waiting;
    public bool isForbidReceive => mode == CellReceiveMode.Forbidden;

    public void ForbidToReceive() => mode = CellReceiveMode.Forbidden;
    public void AllowToReceive() => mode = CellReceiveMode.Allowable;
    public void WaitToReceive() => mode = CellReceiveMode.Waiting;
    public void ResetCellReceiveModeOnStable() => mode = HasElement || obstacle is { isMovable: false } ? CellReceiveMode.Forbidden : CellReceiveMode.Allowable;

    /// <summary>Nothing falls in, or nothing falls on. Locks are counted, and may be taken off before they are put on.</summary>
    public bool isReciveLocked => _reciveLockCount > 0;
    public bool isDropLocked => _dropLockCount > 0;

    public void AddOneRecieveLocker() => _reciveLockCount++;
    public void RemoveOneRecieveLocker() => _reciveLockCount--;
    public void AddOneDropLocker() => _dropLockCount++;
    public void RemoveOneDropLocker() => _dropLockCount--;

    public override string ToString() => $"[CellModel:{row}_{col} {element}]";
}

#pragma warning disable CS9113 // Parameters are read once these are built.

namespace Brisklume;

// Special pieces whose effects are still to be built. Until then they go like any other piece, so that the board plays on.

/// <summary>Opens the cells of the pieces that it tells the end of.</summary>
public abstract class PlainEndCmd(params ElementModel?[] pieces) : BaseCommand
{
    public override void Start()
    {
        foreach (var piece in pieces)
        {
            if (piece == null) continue;
            Engine.Instance.SetCellRecvDelayTime(piece.range, Engine.RecvDelay);
            if (piece.isDead && Engine.Instance.currGridView is { } board && board.GetElement(piece) is { } view) board.DestroyItem(view, true);
        }
        Done();
    }
}

[Unbuilt("bombs that go off twice")]
public sealed class ElimSquareCmd(ElementModel bomb, int power) : PlainEndCmd(bomb)
{
    public int _bombCount => 0;
    public bool _isSecondBombStart => false;
    public bool StartSecondBomb() => false;
}

[Unbuilt("the flight of fish")]
public sealed class ElimFishCmd(ElementModel fish, IReadOnlyList<TargetFinder> finders) : PlainEndCmd(fish)
{
    public static void ClearFishMarkedCells() { }
}

[Unbuilt("the missiles of fireworks")]
public sealed class ElimFireWorkCmd(ElementModel fireWork, int targetIndex, IReadOnlyList<TargetFinder> finders) : ElimElementCmd(fireWork, targetIndex)
{
    public static void ClearMarkedCells() { }
}

[Unbuilt("popcorn")]
public sealed class TriggerPopcornBucketCmd(List<CellModel> buckets) : PlainEndCmd
{
    public override void Start()
    {
        foreach (var bucket in buckets) bucket.element?.ResetTriggerCD();
        base.Start();
    }
}

[Unbuilt("jellies that fly into a lawnmower")]
public sealed class CollectJellyForLawnmower(ElementModel jelly, ElementModel lawnmower) : PlainEndCmd;

[Unbuilt("the run of a lawnmower")]
public sealed class TriggerLawnmowerCmd(ElementModel lawnmower) : PlainEndCmd(lawnmower);

[Unbuilt("a full lawnmower that sets off")]
public sealed class DelayElimLawnmower(CellModel cell) : PlainEndCmd
{
    public override void Start()
    {
        cell.element!.isInvincible = false;
        base.Start();
    }
}

[Unbuilt("the toy train on its way")]
public sealed class TrainRollingCmd : PlainEndCmd;

[Unbuilt("tickets that fly to the train")]
public sealed class ElimTicketCmd(ElementModel ticket, int targetIndex) : ElimElementCmd(ticket, targetIndex);

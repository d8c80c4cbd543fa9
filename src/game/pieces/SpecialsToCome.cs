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

[Unbuilt("the toy train on its way")]
public sealed class TrainRollingCmd : PlainEndCmd;

[Unbuilt("tickets that fly to the train")]
public sealed class ElimTicketCmd(ElementModel ticket, int targetIndex) : ElimElementCmd(ticket, targetIndex);

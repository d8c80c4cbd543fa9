namespace Brisklume;

// Blockers whose turns and ends are still to be built. Until then they are hit like any other piece, and their turns do nothing.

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

namespace Brisklume;

/// <summary>Sets special pieces off one after the other, colour bombs first. One that is gone by then is skipped.</summary>
public sealed class TriggerBombCmd(IEnumerable<ElementModel> pieces, float interval) : PieceCommand
{
    readonly Queue<ElementModel> _left = new(pieces.OrderByDescending(static p => p.isColorBomb));
    float _timer;

    public override void Update(float deltaTime)
    {
        if (isDone) return;
        if (_left.Count == 0)
        {
            Done();
            return;
        }
        if ((_timer -= deltaTime) > 0) return;
        var piece = _left.Dequeue();
        if (piece.isDead || piece.isElimLocked || _grid.GetCellAt(piece.position) is not { } cell || cell.element != piece) return;
        _engine.EliminateCell(cell, ElimSource.Undefined);
        _engine.StartSideEliminate();
        _timer = interval;
    }
}

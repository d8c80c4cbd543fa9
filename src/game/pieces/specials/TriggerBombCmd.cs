namespace Brisklume;

/// <summary>Sets special pieces off one after the other, colour bombs first, faster and faster. One that is gone by then is skipped.</summary>
public sealed class TriggerBombCmd(IEnumerable<ElementModel> pieces) : PieceCommand
{
    const float FirstInterval = 0.3f, LastInterval = 0.06f, Quickening = 0.84f;

    readonly Queue<ElementModel> _left = new(pieces.OrderByDescending(static p => p.isColorBomb));
    float _timer, _interval = FirstInterval;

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
        _timer = _interval;
        _interval = MathF.Max(LastInterval, _interval * Quickening);
    }
}

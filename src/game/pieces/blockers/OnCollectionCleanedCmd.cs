namespace Brisklume;

/// <summary>What lay over a thing that has come to light is blasted; special pieces stay.</summary>
public sealed class OnCollectionCleanedCmd(CollectionModel model) : PieceCommand
{
    public override void Start()
    {
        foreach (var cell in _grid.CellsOf(model.range))
        {
            if (cell.element is { isBomb: true }) continue;
            _engine.EliminateCell(cell, ElimSource.Bomb);
            _engine.SetCellRecvDelayTime(cell, Engine.RecvDelay);
        }
        Done();
    }
}

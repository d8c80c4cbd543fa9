namespace Brisklume;

/// <summary>What lay over a thing that has come to light is blasted; special pieces stay.</summary>
public sealed class OnCollectionCleanedCmd(CollectionModel model) : BaseCommand
{
    public override void Start()
    {
        var engine = Engine.Instance;
        for (var row = model.row; row < model.row + model.rowSpan; row++)
            for (var col = model.col; col < model.col + model.colSpan; col++)
            {
                if (engine.grid.GetCellAt(row, col) is not { element: not { isBomb: true } } cell) continue;
                engine.EliminateCell(cell, ElimSource.Bomb);
                engine.SetCellRecvDelayTime(cell, Engine.RecvDelay);
            }
        Done();
    }
}

namespace Brisklume;

/// <summary>A full lawnmower sets off as soon as its gauge shows it.</summary>
public sealed class DelayElimLawnmower(CellModel cell) : PieceCommand
{
    readonly ElementModel _lawnmower = cell.element!;

    public override void Update(float deltaTime)
    {
        if (isDone || !_lawnmower.progress!.ReadToRun) return;
        _lawnmower.isInvincible = false;
        _lawnmower.hp = 1;
        _engine.EliminateCell(cell, ElimSource.None);
        Done();
    }
}

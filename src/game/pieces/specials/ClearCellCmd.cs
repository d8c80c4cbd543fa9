/*
 * Mark records what lies in the cell, and each Update then spends one Hit on it until nothing
 * marked can be hit.
 */
namespace Brisklume;

/// <summary>A lawnmower passes over a cell.</summary>
public sealed class ClearCellCmd(CellModel cell, float recvDelay) : EmptyCellCmd(cell, ElimSource.Lawnmower)
{
    public override void Start() => Mark();

    protected override void HandleSpecialElement(ElementModel element)
    {
        base.HandleSpecialElement(element);
        if (element.type != ElementType.Door) return;
        element.hp = 1;
        _grid.UseSpoonOnDoor(element);
    }

    protected override bool CanHit(ElementModel element) => element is { isMusicNote: false, isColorBomb: false, isElimLocked: false, type: not ElementType.TrainCarriage };

    public override void Update(float deltaTime)
    {
        if (isDone) return;
        if (!Hit()) Done();
        // Set again in each frame, also in the one that ends the command, so the cell stays shut
        // between hits.
        _engine.SetCellRecvDelayTime(_cell, recvDelay);
    }
}

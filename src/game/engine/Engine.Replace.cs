namespace Brisklume;

// One piece takes the place of another.
public sealed partial class Engine
{
    /// <summary>The new piece takes over everything that happens to the old one: its place, its fall, and who has claimed it.</summary>
    public void ReplaceElement(ElementModel old, ElementModel born, bool destroyOldView = true, bool createNewView = true)
    {
        (born.isMoving, born.elimLocker, born.MinPosWeight) = (old.isMoving, old.elimLocker, old.MinPosWeight);
        born.position = old.position;
        if (_grid?.GetCellAt(old.position) is { } cell) cell.ReplaceElement(born);
        if (old.isMoving)
        {
            old.alternateElement = born;
            born.moveInfo.Clone(old.moveInfo);
        }
        if (currGridView is not { } board) return;
        if (destroyOldView && board.GetElement(old) is { } view) board.DestroyItem(view, true);
        if (createNewView) board.AddItem(AssetUtility.CreateElement(born));
    }

    /// <summary>The cell holds the piece from now on.</summary>
    public static void ReplaceCellElement(CellModel cell, ElementModel element)
    {
        cell.ReplaceElement(element);
        element.SetPosition(cell.row, cell.col);
    }

    /// <summary>A special piece was made of a gift, which brings another one: somewhere a jelly turns into it.</summary>
    public void GiftComplex()
    {
        if (_grid == null || GetActiveCells(_grid, static c => c.element is { IsJellyOrMarkedJelly: true, isElimLocked: false }, false, int.MaxValue) is not { } cells) return;
        if (_level?.GenerateGiftElement() is not { } gift) return;
        ReplaceElement(cells[Rng.Range(0, cells.Length)].element!, gift);
        if (currGridView?.GetElement(gift) is { } view) EffectController.current.Alive()?.PlayComplexBornEffect(view);
    }
}

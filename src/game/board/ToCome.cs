/*
 * Gives cells their place and piece, and an engine whose IsInstantiated is false, so
 * ItemModel.OnEliminate does not reach SetCellRecvDelayTime.
 */
namespace Brisklume;

[Unbuilt("cells")]
public sealed class CellModel
{
    public int row, col, posWeight;
    public GridPosition pos => new(row, col);
    public CellModel? root;
    public ElementModel? element;
}

[Unbuilt("the rules of the board")]
public static class Engine
{
    public static class Instance
    {
        public static void SetCellRecvDelayTime(GridRange range, float seconds) { }
    }

    public static bool IsInstantiated => false;
}

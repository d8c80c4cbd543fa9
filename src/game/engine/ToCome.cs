/*
 * Holds the single engine object with its round state, and exchanges the contents of two cells on
 * request.
 */
namespace Brisklume;

[Unbuilt("the rules of the board")]
public sealed class Engine
{
    public static Engine Instance { get; } = new();
    public static bool IsInstantiated => false;
    public RoundInfo round { get; } = new();

    public void SetCellRecvDelayTime(GridRange range, float seconds) { }

    public static void SwapCell(CellModel a, CellModel b, bool obstacles = true, bool elements = true)
    {
        if (obstacles) (a.obstacle, b.obstacle) = (b.obstacle, a.obstacle);
        if (!elements) return;
        // Kept here because the next line overwrites what the first cell holds; without it the
        // second cell would get its own piece back.
        var first = a.element;
        a.ReplaceElement(b.element);
        b.ReplaceElement(first);
    }
}

public enum ShuffleType { Normal, ContainCellsUnderCurtains }

[Unbuilt("what happened in a round")]
public sealed class RoundInfo
{
    public ShuffleType shuffleType;
}

[Unbuilt("a level while it is played")]
public sealed class LevelModel
{
    public int TryAddElimItemToTargets(ItemType type, int subType, ElementColor color) => -1;
}

namespace Brisklume;

/// <summary>
/// Knows one thing that matters on a board, and so which cells fish and the missiles of fireworks should fly to. They ask all
/// finders of their list in turn; the first that wants a cell decides.
/// </summary>
public abstract class TargetFinder(int priority = 0)
{
    public const int FORCED_TARGET = 1000, COLLECT_TARGET = 900, SPRAW_JAM = 900, FIND_TOYS = 900, OBSTALCES_OVER_MUSICNOTE = 900,
        CELL_TOWARDS_MUSICNOTE_EXIT = 900, REACH_LOLLIPOP = 900, DOOR_KEY = 900, TRAIN_TICKET = 900, LAWNMOWER_JELLY = 900,
        DEFAULT_CERTAIN_ITEMS = 500, DEFAULT_TARGET = 400;

    protected const int Unwanted = -1;

    /// <summary>The higher, the sooner it is asked.</summary>
    public int Priority { get; set; } = priority;

    /// <summary>Comes before each choice, to learn about the whole board once.</summary>
    public virtual void Setup() { }

    /// <summary>How much it wants a cell; 0 or less: not at all. Only a fish says from where it starts.</summary>
    public abstract int GetCellPriority(CellModel cell, CellModel? fishCell);

    /// <summary>Whether a fish could do anything in a cell.</summary>
    public static bool VerifyFishTarget(CellModel cell)
    {
        if (cell.obstacle is { isDead: false, isElimLocked: false, isElimByBomb: true }) return true;
        return cell.obstacle is null or { isPassElim: true } &&
            cell.element is { isDead: false, isElimLocked: false, isElimByBomb: true, isReadyToTrigger: false, isInvincible: false };
    }

    /// <summary>Whether the missile of a firework could do anything in a cell.</summary>
    public static bool VerifyFireWorkTarget(CellModel cell)
    {
        if (cell.obstacle is { isDead: false } obstacle) return obstacle is { isElimByBomb: true, isInvincible: false };
        return cell.element is { isDead: false, isElimLocked: false, isReadyToTrigger: false, isInvincible: false } element &&
            (element.isElimByBomb || element.isElimByFireWork);
    }
}

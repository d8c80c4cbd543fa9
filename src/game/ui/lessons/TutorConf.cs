using WqKit;

namespace Brisklume;

public enum TutorType
{
    /// <summary>A move is shown, and only that one can be made.</summary>
    Swap,
    /// <summary>Something beside the board, or something on it, is explained; whatever the player does next goes on.</summary>
    Show, Button,
    /// <summary>A booster is tried out.</summary>
    UseProp = 4,
}

/// <summary>One step of a lesson. Steps of the same hundred belong together.</summary>
public sealed class TutorConf(WqJSONObject row)
{
    public const int TRIGGER_TURN_END = 5;

    /// <summary>The level to which it belongs, counted from 1.</summary>
    public int level { get; } = row.GetInt("actLv", 0) + 1;

    /// <summary>Where it takes place: in the "level", or in the "start" box before it.</summary>
    public string actScene { get; } = row.GetString("actScene", "level");

    public int tutoIndex { get; } = row.GetInt("tutoIndex", 0);
    public int nextIndex { get; } = row.GetInt("nextIndex", 0);
    public TutorType tutoType { get; } = (TutorType)row.GetInt("tutoType", (int)TutorType.Button);

    /// <summary>It comes after so many moves; 0: before the first.</summary>
    public int afterMoves { get; } = row.GetInt("trigger", 0) == TRIGGER_TURN_END ? row.GetInt("tiggermove", 0) : 0;

    /// <summary>The next step begins as soon as this one is over, after so many seconds.</summary>
    public bool actNext { get; } = row.GetInt("actNext", 0) > 0;
    public float delayActive { get; } = row.GetFloat("delayActive", 0);

    /// <summary>What the move makes that is shown: a match of "Three", a piece such as "Line", "Square", "Cross" or "Color", or a "Pair" of special pieces that is swapped.</summary>
    public string forms { get; } = row.GetString("forms", "");

    /// <summary>What lies in the cells that are lit.</summary>
    public IReadOnlyList<string> hightCells { get; } = row.Texts("hightCells");

    /// <summary>What is lit beside the board: see <see cref="TutorObj"/>.</summary>
    public IReadOnlyList<string> gameObjNames { get; } = row.Texts("gameObjNames");

    /// <summary>Who speaks, and what.</summary>
    public string npc { get; } = row.GetString("npc", "C1");
    public string desc { get; } = row.GetString("desc", "");

    /// <summary>The last step of its lesson.</summary>
    public bool isLast => tutoIndex / 100 != nextIndex / 100;
}

using Brisklume;

/// <summary>What the lesson of a level is about, and for how many moves somebody has had to do with it.</summary>
sealed class NewThing(TutorConf lesson)
{
    /// <summary>Fewer moves are no acquaintance.</summary>
    const int Enough = 6;

    readonly string _name = lesson.forms.Length > 0 ? lesson.forms : lesson.hightCells[0];
    bool _wasMade;

    public int Moves { get; private set; }
    public bool IsMet => Moves >= Enough;

    /// <summary>None where nothing on the board is explained.</summary>
    public static NewThing? Of(int level) =>
        TutorManager.Instance!.Steps.FirstOrDefault(step => step.level == level && step.actScene == "level" && (step.forms is not ("" or "Three") || step.hightCells.Count > 0)) is { } lesson ? new(lesson) : null;

    /// <summary>Before each move. What lies there is known until the last of it is gone; what one makes is known from the first time on.</summary>
    public void Look()
    {
        if (lesson.forms.Length == 0 ? Any(Lies) : _wasMade |= Any(IsFormed)) Moves++;
    }

    /// <summary>Of a carpet the roll is only the beginning.</summary>
    bool Lies(CellModel cell) => TutorLayer.Holds(cell, _name) || _name == nameof(ElementType.RedCarpetRolls) && TutorLayer.Holds(cell, nameof(AdditionType.RedCarpet));

    bool IsFormed(CellModel cell) => cell.element is { isBomb: true } piece && lesson.forms switch
    {
        "Pair" => true,
        "Line" => piece.isStripedBomb,
        _ => $"{(BombType)piece.subType}" == lesson.forms,
    };

    static bool Any(Engine.CellFilter holds) => Engine.GetActiveCells(Engine.Instance.grid, holds, false, 1) != null;

    public override string ToString() => _name;
}

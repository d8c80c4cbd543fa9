namespace Brisklume;

/// <summary>A rule of a generator. The first that wants to, and has something, gives the next piece.</summary>
public interface IGenerateCondition
{
    /// <summary>A round begins. Whether the rule takes part in it.</summary>
    /// <param name="startDone">The level has begun to be played.</param>
    bool Setup(bool startDone, bool swapDone);

    /// <summary>Whether it wants to give a piece now. Asking may count.</summary>
    bool IsConditionMet();

    ElementPrototype? GenerateElementPrototype(GridPosition cell);

    /// <summary>The highest comes first.</summary>
    int GetPriority();

    /// <summary>The level is over: it listens no longer.</summary>
    void Release() { }
}

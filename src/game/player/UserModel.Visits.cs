namespace Brisklume;

public sealed partial class UserModel
{
    /// <summary>Visits that the player's island received, and those that the player made.</summary>
    public int currentVisitCount { get; set; }
    public int visitOtherCount { get; set; }

    /// <summary>Visits received when they were last shown; -1 before.</summary>
    public int lastVisitCount { get; set; } = -1;

    /// <summary>Visits received since they were last shown.</summary>
    public int NewVisitCount
    {
        get
        {
            if (lastVisitCount == -1) ResetlastVisitCount();
            return currentVisitCount - lastVisitCount;
        }
    }

    public void ResetlastVisitCount() => lastVisitCount = currentVisitCount;
}

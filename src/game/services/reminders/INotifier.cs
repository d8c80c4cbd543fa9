namespace Brisklume;

/// <summary>A notice that is to come, as it stands in the plan.</summary>
/// <param name="timeSec">When, by the player's clock: seconds since the beginning of 1970.</param>
public sealed record Reminder(int id, string title, string msg, double timeSec)
{
    public const string Scheme = "brisklume", Host = "reminder";

    /// <summary>Opens the game when the player clicks on the notice.</summary>
    public string Link => $"{Scheme}://{Host}/?id={id}";

    /// <summary>By the computer's clock.</summary>
    public DateTime Time => DateTime.UnixEpoch.AddSeconds(timeSec);
}

/// <summary>Shows notices on the player's desktop. Their words are data to it, and never part of a command.</summary>
public interface INotifier
{
    /// <summary>Shows these when it is time, and no others, until it is told to be silent.</summary>
    /// <param name="ending">The game ends: from now on the system has to think of it.</param>
    void Plan(IReadOnlyList<Reminder> plan, bool ending);

    /// <summary>The player is here.</summary>
    void Clear();
}

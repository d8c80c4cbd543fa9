namespace Stage;

/// <summary>
/// On Windows nobody can read or replace a file that a virus scanner or a backup has open, mostly for a moment only. So what fails is
/// tried again for a second.
/// </summary>
public static class Patience
{
    const int Tries = 50;

    /// <summary>Files that were waited for in vain, and whether the game was ending then. While they can't be had, only the end is worth another second.</summary>
    static readonly HashSet<(string File, bool Ending)> Lost = [];

    /// <summary>Waits for some milliseconds.</summary>
    internal static Action<int> Sleep = Thread.Sleep;

    public static void With(string file, Action action)
    {
        var known = (file, Runner.Quitting);
        int left;
        lock (Lost) left = Lost.Contains(known) ? 0 : Tries;
        while (true)
        {
            try
            {
                action();
                if (left == 0) lock (Lost) Lost.Remove(known);
                return;
            }
            catch (Exception e) when (left > 0 && e is UnauthorizedAccessException or IOException and not (FileNotFoundException or DirectoryNotFoundException))
            {
                if (--left == 0) lock (Lost) Lost.Add(known);
                Sleep(1000 / Tries);
            }
        }
    }
}

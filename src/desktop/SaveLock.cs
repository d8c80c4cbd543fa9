namespace Brisklume.Desktop;

/// <summary>Keeps a second copy of the game away from the player's saves: they would overwrite each other's.</summary>
static class SaveLock
{
    /// <summary>Names their folder to a program that is opened without the player's settings.</summary>
    public const string In = "--saves";

    /// <summary>Whoever holds on to what comes back has the saves to itself. None: another copy has them. Fails where nothing can be saved.</summary>
    public static IDisposable? Take() => FileLock.Take(Path.Combine(Folders.Data, "lock"));
}

namespace Brisklume.Desktop;

/// <summary>
/// Keeps a second copy of the game away from the player's saves: they would overwrite each other's. The system locks the open
/// file, not its name, and so lets go of it however the program ends.
/// </summary>
static class SaveLock
{
    /// <summary>How Linux, macOS and Windows say that somebody else has the file.</summary>
    const int LinuxBusy = 11, MacBusy = 35, WindowsBusy = unchecked((int)0x80070020);

    /// <summary>Whoever holds on to what comes back has the saves to itself. None: another copy has them.</summary>
    public static IDisposable? Take()
    {
        try
        {
            return new FileStream(Path.Combine(Folders.Data, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException e) when (e.HResult is LinuxBusy or MacBusy or WindowsBusy)
        {
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Where not even this file can be written, no save can be overwritten.
            return Stream.Null;
        }
    }
}

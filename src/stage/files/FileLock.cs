namespace Stage;

/// <summary>A file that one process at a time can have. The system locks the open file, not its name, and so lets go of it however the process ends.</summary>
public static class FileLock
{
    /// <summary>How Linux, macOS and Windows say that somebody else has the file.</summary>
    const int LinuxBusy = 11, MacBusy = 35, WindowsBusy = unchecked((int)0x80070020);

    /// <summary>Whoever holds on to what comes back has the file to himself. None: somebody else has it. Fails where it can't be written at all.</summary>
    public static IDisposable? Take(string file)
    {
        try
        {
            return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException e) when (e.HResult is LinuxBusy or MacBusy or WindowsBusy)
        {
            return null;
        }
    }
}

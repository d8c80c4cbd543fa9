namespace Brisklume.Desktop;

/// <summary>Writes the log to a small file among the player's data, and what went wrong to the terminal as well.</summary>
sealed class LogFile : IDisposable
{
    const long Longest = 1 << 20;

    readonly Lock _lock = new();
    StreamWriter? _file;

    public string Path { get; } = System.IO.Path.Combine(Folders.Data, "log.txt");

    public LogFile()
    {
        try
        {
            if (File.Exists(Path)) File.Move(Path, System.IO.Path.ChangeExtension(Path, "old.txt"), overwrite: true);
            _file = new(new FileStream(Path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete)) { AutoFlush = true };
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"No log is kept: {e.Message}");
        }
        Log.Written += Write;
    }

    void Write(LogLevel level, string message, string trace)
    {
        lock (_lock)
        {
            if (level > LogLevel.Info) Console.Error.WriteLine($"{level}: {message}");
            if (_file == null || _file.BaseStream.Length > Longest) return;
            _file.WriteLine($"{DateTime.Now:HH:mm:ss.fff} {level}: {message}");
            if (trace != "") _file.WriteLine(trace);
        }
    }

    public void Dispose()
    {
        Log.Written -= Write;
        lock (_lock)
        {
            _file?.Dispose();
            _file = null;
        }
    }
}

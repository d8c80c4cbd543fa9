using System.Globalization;
using System.Text;

namespace Brisklume.Desktop;

/// <summary>Writes the log to a small file among the player's data, and what went wrong to the terminal as well. Neither may fail the game.</summary>
sealed class LogFile : IDisposable
{
    const long Longest = 1 << 20;

    readonly Lock _lock = new();

    /// <summary>Makers want to know what was read and when; for a player nine of ten lines would say it.</summary>
    readonly bool _hasDetails = WqCheat.IsSet;
    FileStream? _file;
    bool _continued;

    public string Path { get; } = System.IO.Path.Combine(Folders.Data, "log.txt");

    /// <summary>With <paramref name="keeps"/> false it only tells the terminal.</summary>
    public LogFile(bool keeps)
    {
        if (keeps) Begin();
        Log.Written += Write;
    }

    void Begin()
    {
        try
        {
            if (!_continued && File.Exists(Path)) File.Move(Path, System.IO.Path.ChangeExtension(Path, "old.txt"), overwrite: true);
            // Without a buffer nothing is left that could still fail when the file is closed.
            _file = new(Path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Tell($"No log is kept: {e.Message}");
        }
    }

    void Write(LogLevel level, string message, string trace)
    {
        if (level == LogLevel.Detail && !_hasDetails) return;
        lock (_lock)
        {
            if (level > LogLevel.Info) Tell($"{level}: {message}");
            if (_file?.Length > Longest) Continue();
            var line = string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:HH:mm:ss.fff} {level}: {message}\n");
            try { _file?.Write(Encoding.UTF8.GetBytes(trace == "" ? line : line + trace + "\n")); }
            catch (IOException) { }
        }
    }

    /// <summary>How it began tells as much as how it ended: the first part stays as the old log, and the last is begun anew whenever it is full.</summary>
    void Continue()
    {
        Close();
        Begin();
        _continued = true;
    }

    static void Tell(string line)
    {
        try { Console.Error.WriteLine(line); }
        catch (IOException) { }
    }

    void Close()
    {
        _file?.Dispose();
        _file = null;
    }

    public void Dispose()
    {
        Log.Written -= Write;
        lock (_lock) Close();
    }
}

using System.Diagnostics;

namespace Brisklume.Desktop;

/// <summary>Keeps a file that shows the window as it was within the last second, for whoever has no display.</summary>
sealed class Photographer
{
    readonly string _file;
    readonly Stopwatch _since = new();
    Task _writing = Task.CompletedTask;

    public Photographer(MainWindow window, string file)
    {
        _file = file;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        window.Shown += Shown;
    }

    void Shown()
    {
        if (_since.IsRunning && _since.ElapsedMilliseconds < 1000 || !_writing.IsCompleted) return;
        _since.Restart();
        var picture = Screen.Shoot(Screen.Width, Screen.Height)!;
        _writing = Task.Run(() =>
        {
            try
            {
                File.WriteAllBytes(_file + ".new", picture.ToPng());
                File.Move(_file + ".new", _file, overwrite: true);
            }
            catch (IOException e) { Log.Error($"Writing {_file}", e); }
        });
    }
}

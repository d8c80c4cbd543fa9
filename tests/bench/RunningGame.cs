using System.Diagnostics;
using Brisklume;

/// <summary>The game as players have it but for the window, with a new player of its own.</summary>
sealed class RunningGame : IDisposable
{
    readonly string _data = Folders.Data;
    readonly DirectoryInfo _own = Directory.CreateTempSubdirectory();

    public DrawList List { get; } = new();

    /// <summary>Begins on the map.</summary>
    public RunningGame()
    {
        Folders.Data = _own.FullName;
        Boot.Start();
        Until(static () => Launcher.active);
        GameManager.Instance!.GotoMapScene();
        Until(static () => GameManager.Instance.IsActiveMapScene);
    }

    public void Dispose()
    {
        Folders.Data = _data;
        _own.Delete(recursive: true);
    }

    /// <summary>Milliseconds that a step and the list of what is drawn take.</summary>
    public double Frame()
    {
        var start = Stopwatch.GetTimestamp();
        Runner.Step();
        if (Camera.Main is { } camera) Painter.Paint(camera, List);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>The seconds that the machine worked until then; frames wait for nothing here.</summary>
    public double Until(Func<bool> reached)
    {
        var milliseconds = 0.0;
        for (var frames = 0; !reached(); frames++)
        {
            if (frames > 100_000) throw new InvalidOperationException("This never comes");
            milliseconds += Frame();
            // Files are read in real time, which a stage without a window outruns.
            if (frames > 1000) Thread.Sleep(1);
        }
        return milliseconds / 1000;
    }
}

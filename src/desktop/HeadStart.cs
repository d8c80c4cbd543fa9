using System.Diagnostics;

namespace Brisklume.Desktop;

/// <summary>
/// Runs the stage on a thread of its own while the window is still opening, which takes the graphics driver a while: the
/// first picture that the player sees is ready by then, and the game well on its way.
/// </summary>
sealed class HeadStart : IDisposable
{
    readonly Task _running;
    volatile bool _over;

    public HeadStart(Action begin) => _running = Task.Run(() =>
    {
        begin();
        var (pace, time, picture) = (new Pace(), Stopwatch.StartNew(), new DrawList());
        while (!_over)
        {
            var due = pace.Due(time.Elapsed.TotalSeconds);
            time.Restart();
            for (; due > 0 && !_over; due--) Runner.Step();
            // Nobody sees it, but letters and outlines are there from now on.
            foreach (var camera in Camera.InOrder) Painter.Paint(camera, picture);
            Thread.Sleep(1);
        }
    });

    /// <summary>From here on the stage belongs to the caller's thread.</summary>
    public void End()
    {
        Dispose();
        _running.GetAwaiter().GetResult();
    }

    /// <summary>Without a window there is nobody to take over.</summary>
    public void Dispose()
    {
        _over = true;
        Task.WaitAny(_running);
    }
}

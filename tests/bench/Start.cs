/*
 * Times the built game from the start of its process to two lines in its log. ToPlay lets Run
 * start it five times, one after the other, and hands the median of each figure to Figures.AtMost
 * with its limit in seconds. Run polls the log every 5 ms and ends the process whether or not the
 * lines came.
 */
using System.Diagnostics;

/// <summary>The program itself, as a player starts it.</summary>
static class Start
{
    [Figure]
    static void ToPlay()
    {
        // Beside this program's own folder in the build's output.
        var program = Path.Combine(AppContext.BaseDirectory.Replace("Bench", "Desktop"), "Brisklume.dll");
        var data = Directory.CreateTempSubdirectory().FullName;
        try
        {
            // The array keeps the five results; a lazy sequence would start the games again for
            // the second figure.
            var starts = Enumerable.Range(0, 5).Select(_ => Run(program, data)).ToArray();
            Figures.AtMost(1, starts.Select(s => s.Picture).Order().ElementAt(2), "s", "from start to the first picture");
            Figures.AtMost(2.5, starts.Select(s => s.Play).Order().ElementAt(2), "s", "from start to Play");
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    static (double Picture, double Play) Run(string program, string data)
    {
        var log = Path.Combine(data, "log.txt");
        // The runs share the folder, so the previous log would satisfy Until at once.
        File.Delete(log);
        var start = Stopwatch.GetTimestamp();
        using var game = Process.Start(new ProcessStartInfo("dotnet", [program]) { Environment = { ["BRISKLUME_DATA"] = data }, RedirectStandardError = true })!;
        game.BeginErrorReadLine();
        try
        {
            return (Until("First picture"), Until("Play is offered"));
        }
        finally
        {
            game.Kill();
            // The next run deletes the log, and ToPlay the folder, only after the process is gone.
            game.WaitForExit();
        }

        double Until(string line)
        {
            while (!(File.Exists(log) && File.ReadAllText(log).Contains(line)))
            {
                if (game.HasExited) throw new InvalidOperationException($"{program} has ended with {game.ExitCode} before '{line}'.");
                Thread.Sleep(5);
            }
            return Stopwatch.GetElapsedTime(start).TotalSeconds;
        }
    }
}

using System.Diagnostics;

/// <summary>The program itself, as a player starts it.</summary>
static class Start
{
    [Figure]
    static void FirstPicture()
    {
        // Beside this program's own folder in the build's output.
        var program = Path.Combine(AppContext.BaseDirectory.Replace("Bench", "Desktop"), "Brisklume.dll");
        var data = Directory.CreateTempSubdirectory().FullName;
        try
        {
            Figures.AtMost(1, Figures.Median(5, () => Run(program, data)), "s", "from start to the first picture");
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
        Figures.Owed("at most 2.5 s", "from start to Play", "the start screen is not built yet");
    }

    static double Run(string program, string data)
    {
        var log = Path.Combine(data, "log.txt");
        File.Delete(log);
        var start = Stopwatch.GetTimestamp();
        using var game = Process.Start(new ProcessStartInfo("dotnet", [program]) { Environment = { ["BRISKLUME_DATA"] = data } })!;
        while (!(File.Exists(log) && File.ReadAllText(log).Contains("First picture")))
        {
            if (game.HasExited) throw new InvalidOperationException($"{program} has ended with {game.ExitCode} before its first picture.");
            Thread.Sleep(5);
        }
        var time = Stopwatch.GetElapsedTime(start).TotalSeconds;
        game.Kill();
        game.WaitForExit();
        return time;
    }
}

using System.Diagnostics;
using System.Reflection;
using System.Text;
using Brisklume.Desktop;

/// <summary>A process with a window of its own, which shows the pages that it is told, one after the other.</summary>
sealed class Projector : IDisposable
{
    public const string Argument = "--projector";
    const string Passed = "--passed", Failed = "--failed";

    /// <summary>All pages begin at the same time of an ordinary day.</summary>
    static readonly DateTimeOffset Evening = new(2025, 3, 3, 18, 0, 0, TimeSpan.FromHours(1));

    readonly Process _process;

    /// <param name="count">How many there are: they share the processor's cores.</param>
    public Projector(int count)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardInput = true, RedirectStandardOutput = true };
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet") start.ArgumentList.Add(typeof(Projector).Assembly.Location);
        start.ArgumentList.Add(Argument);
        // Without a graphics card each would draw with a thread for every core.
        start.Environment.TryAdd("LP_NUM_THREADS", $"{Environment.ProcessorCount / count}");
        // Its pictures come and go: asking the system for their memory each time would cost a fifth of the time.
        start.Environment.TryAdd("MALLOC_TRIM_THRESHOLD_", $"{1 << 30}");
        start.Environment.TryAdd("MALLOC_TOP_PAD_", $"{1 << 26}");
        _process = Process.Start(start)!;
    }

    public bool Ended { get; private set; }

    /// <summary>Shows a page and tells what there is to say of it. One that takes the process with it has failed.</summary>
    public (bool Passed, string Report) Show(string name)
    {
        var report = new StringBuilder();
        try
        {
            _process.StandardInput.WriteLine(name);
            while (_process.StandardOutput.ReadLine() is { } line)
            {
                if (line is Passed or Failed) return (line == Passed, report.ToString());
                report.AppendLine(line);
            }
        }
        catch (IOException)
        {
        }
        Ended = true;
        return (false, report.AppendLine($"FAIL {name}  ended the program").ToString());
    }

    public void Dispose()
    {
        _process.StandardInput.Close();
        _process.WaitForExit();
        _process.Dispose();
    }

    /// <summary>What such a process does.</summary>
    public static void Run(IReadOnlyList<MethodInfo> pages)
    {
        // Every page has a new player, with a folder that nothing else uses.
        var players = Directory.CreateTempSubdirectory("screens");
        using var display = VirtualDisplay.StartIfNeeded();
        using var window = new MainWindow();
        window.RunOneFrame();
        Assets.MountContent();
        Background.IsWaitedFor = true;
        // What is no longer used leaves the graphics card only when the window shows something.
        var shoot = Screen.Shooter!;
        Screen.Shooter = (width, height, camera) =>
        {
            var picture = shoot(width, height, camera);
            window.GraphicsDevice.Present();
            return picture;
        };
        while (Console.ReadLine() is { } name)
        {
            Folders.Data = Path.Combine(players.FullName, name);
            var watch = Stopwatch.StartNew();
            var page = Show(pages.First(m => m.Name == name));
            var files = string.Join(' ', page.Files.Select(f => Path.GetRelativePath(Environment.CurrentDirectory, f)));
            Console.WriteLine($"{(page.Faults.Count == 0 ? "ok  " : "FAIL")} {name} ({watch.ElapsedMilliseconds} ms)  {files}");
            foreach (var fault in page.Faults) Console.WriteLine($"     {fault}");
            Console.WriteLine(page.Faults.Count == 0 ? Passed : Failed);
        }
        Runner.Reset();
        players.Delete(recursive: true);
    }

    static Page Show(MethodInfo method)
    {
        var look = method.GetCustomAttribute<PageAttribute>()!;
        Runner.Reset();
        Rng.Seed(1);
        WqKit.WqRandom.Randomize(1);
        Prefs.Set("DeviceId", "0");
        Clock.Wall = static () => Evening.AddSeconds(Clock.UnscaledTime);
        Screen.Resize(look.Width, look.Height);
        var page = new Page(method.Name, look.Width, look.Height);
        Log.Written += Listen;
        try
        {
            method.Invoke(null, [page]);
            page.Shoot();
        }
        catch (Exception e)
        {
            page.Faults.Add((e.InnerException ?? e).ToString());
        }
        finally
        {
            Log.Written -= Listen;
        }
        return page;

        void Listen(LogLevel level, string message, string trace)
        {
            if (level == LogLevel.Error) page.Faults.Add($"{message}\n{trace}".TrimEnd());
        }
    }
}

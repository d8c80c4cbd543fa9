/*
 * Times a build after one content file has changed. OneContentFile takes the median of three runs
 * of Build and puts the file's old bytes back in a finally block.
 */
using System.Diagnostics;
using System.Runtime.CompilerServices;

static class Building
{
    [Figure]
    static void OneContentFile()
    {
        var file = Path.Combine(Source(), "content/texts/en.yaml");
        var before = File.ReadAllBytes(file);
        // Brings the output up to date first, so that the measured builds have only the change to
        // deal with.
        Build();
        try
        {
            var change = 0;
            Figures.AtMost(5, Figures.Median(3, () =>
            {
                // One more line break each time, since equal bytes would leave the later builds
                // nothing new.
                File.WriteAllBytes(file, [.. before, .. Enumerable.Repeat((byte)'\n', ++change)]);
                return Build();
            }), "s", "build after one content file changed");
        }
        finally
        {
            File.WriteAllBytes(file, before);
        }
    }

    static double Build()
    {
        var start = Stopwatch.GetTimestamp();
        // This program lies in the build's output, under bin/Bench/release.
        var (output, configuration) = (Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../..")), Path.GetFileName(AppContext.BaseDirectory.TrimEnd('/', '\\')));
        using var build = Process.Start(new ProcessStartInfo("dotnet", ["build", Path.Combine(Source(), "src/desktop"), "-c", configuration, "--artifacts-path", output])
        {
            RedirectStandardOutput = true,
        })!;
        // Read before waiting: a full pipe would otherwise block the build for good.
        var said = build.StandardOutput.ReadToEnd();
        build.WaitForExit();
        if (build.ExitCode != 0) throw new InvalidOperationException(said);
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    /// <summary>
    /// The compiler fills in the caller's path, so callers must lie two folders below the root.
    /// </summary>
    public static string Source([CallerFilePath] string here = "") => Path.GetFullPath(Path.Combine(Path.GetDirectoryName(here)!, "../.."));
}

using System.Diagnostics;

/// <summary>The stage is there once in a process, so who plays many games at once needs processes.</summary>
static class Workers
{
    /// <summary>Starts this program again with each list of arguments, some at a time. What they print, in the same order.</summary>
    /// <param name="atOnce">0 for as many as there are cores.</param>
    public static IEnumerable<string> Ask(IEnumerable<string[]> all, int atOnce) => all.AsParallel().AsOrdered()
        .WithDegreeOfParallelism(atOnce > 0 ? atOnce : Environment.ProcessorCount).WithMergeOptions(ParallelMergeOptions.NotBuffered).Select(Ask);

    static string Ask(string[] arguments)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
        if (Path.GetFileNameWithoutExtension(start.FileName) == "dotnet") start.ArgumentList.Add(typeof(Workers).Assembly.Location);
        foreach (var argument in arguments) start.ArgumentList.Add(argument);
        using var process = Process.Start(start)!;
        return process.StandardOutput.ReadToEnd();
    }
}

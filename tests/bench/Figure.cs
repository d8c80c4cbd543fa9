using System.Diagnostics;
using Brisklume.Desktop;

/// <summary>Marks a static method that measures something and says so with <see cref="Figures"/>.</summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class FigureAttribute : Attribute;

/// <summary>Prints what was measured beside what is to be reached.</summary>
static class Figures
{
    const string Alone = "BENCH_ALONE";

    /// <summary>This process measures nothing else.</summary>
    public static bool IsAlone => Environment.GetEnvironmentVariable(Alone) != null;

    /// <summary>Measures in a process of its own, where nothing counts that other figures have left behind. Returns what it prints.</summary>
    public static string MeasureAlone(string figure)
    {
        using var own = Process.Start(new ProcessStartInfo("dotnet", [typeof(Figures).Assembly.Location, figure]) { Environment = { [Alone] = "1" }, RedirectStandardOutput = true })!;
        var said = own.StandardOutput.ReadToEnd();
        own.WaitForExit();
        return own.ExitCode == 0 ? said : throw new InvalidOperationException(said);
    }

    /// <summary>One window for all who need it.</summary>
    public static MainWindow Window => field ??= NewWindow();

    static MainWindow NewWindow()
    {
        var window = new MainWindow();
        window.RunOneFrame();
        return window;
    }

    public static void AtMost(double bound, double measured, string unit, string what) => Print(bound, measured, unit, what, "at most", measured > bound);
    public static void AtLeast(double bound, double measured, string unit, string what) => Print(bound, measured, unit, what, "at least", measured < bound);

    /// <summary>Nothing to measure yet.</summary>
    public static void Owed(string bound, string what, string why) => Console.WriteLine($"{"-",12}   {bound,-18} {what} ({why})");

    static void Print(double bound, double measured, string unit, string what, string kind, bool missed) =>
        Console.WriteLine($"{measured.ToString(measured < 10 ? "0.00" : "0"),8} {unit,-3}   {$"{kind} {bound} {unit}",-18} {what}{(missed ? "   MISSED" : "")}");

    /// <summary>How long a frame takes once the runtime has compiled it at its best, which is after about a second.</summary>
    public static double Steady(Func<double> frame)
    {
        for (var i = 0; i < 3000; i++) frame();
        return Median(600, frame);
    }

    /// <summary>The bytes that this thread takes for something.</summary>
    public static double Allocated(Action run)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        run();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    /// <summary>The middle of what was measured again and again, so that what else the machine does hardly counts.</summary>
    public static double Median(int times, Func<double> measure)
    {
        var all = new double[times];
        for (var i = 0; i < times; i++) all[i] = measure();
        Array.Sort(all);
        return all[times / 2];
    }
}

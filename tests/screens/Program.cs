using System.Diagnostics;
using System.Reflection;
using Brisklume.Desktop;
using Stage;

// Shows every page, or those whose names contain one of the arguments, and keeps their pictures.
var pages = typeof(Page).Assembly.GetTypes()
    .SelectMany(t => t.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
    .Where(m => m.IsDefined(typeof(PageAttribute)) && (args.Length == 0 || args.Any(a => m.Name.Contains(a, StringComparison.OrdinalIgnoreCase))))
    .OrderBy(m => m.Name, StringComparer.Ordinal)
    .ToList();

// Every page has a new player, with a folder that nothing else uses.
var players = Directory.CreateTempSubdirectory("screens");
using var display = VirtualDisplay.StartIfNeeded();
using var window = new MainWindow();
window.RunOneFrame();
Assets.MountContent();

var failed = 0;
foreach (var method in pages)
{
    Folders.Data = Path.Combine(players.FullName, method.Name);
    var watch = Stopwatch.StartNew();
    var page = Show(method);
    if (page.Faults.Count > 0) failed++;
    Console.WriteLine($"{(page.Faults.Count == 0 ? "ok  " : "FAIL")} {method.Name} ({watch.ElapsedMilliseconds} ms)  {string.Join(' ', page.Files.Select(f => Path.GetRelativePath(Environment.CurrentDirectory, f)))}");
    foreach (var fault in page.Faults) Console.WriteLine($"     {fault}");
}
Runner.Reset();
players.Delete(recursive: true);
Console.WriteLine($"{pages.Count - failed} passed, {failed} failed");
return failed > 0 || pages.Count == 0 ? 1 : 0;

static Page Show(MethodInfo method)
{
    var look = method.GetCustomAttribute<PageAttribute>()!;
    Runner.Reset();
    Rng.Seed(1);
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

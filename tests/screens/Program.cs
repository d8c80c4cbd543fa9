using System.Collections.Concurrent;
using System.Reflection;

// Shows every page, or those whose names contain one of the arguments, and keeps their pictures.
var pages = typeof(Page).Assembly.GetTypes()
    .SelectMany(t => t.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
    .Where(m => m.IsDefined(typeof(PageAttribute)))
    .OrderBy(m => m.Name, StringComparer.Ordinal)
    .ToList();
if (args is [Projector.Argument])
{
    Projector.Run(pages);
    return 0;
}

var names = pages.Select(m => m.Name).Where(name => args.Length == 0 || args.Any(a => name.Contains(a, StringComparison.OrdinalIgnoreCase))).ToList();
// The longest pages stand at the end of the alphabet: begun first, none of them is waited for in the end.
var waiting = new ConcurrentQueue<string>(Enumerable.Reverse(names));
var failed = 0;
var memory = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 30);
var projectors = Math.Clamp(Math.Min(Environment.ProcessorCount, memory / 2), 1, Math.Max(names.Count, 1));

// A stage is all that a process has, so pages side by side need a process each.
var threads = Enumerable.Range(0, projectors).Select(_ => new Thread(ShowWaiting)).ToList();
threads.ForEach(t => t.Start());
threads.ForEach(t => t.Join());
Console.WriteLine($"{names.Count - failed} passed, {failed} failed");
return failed > 0 || names.Count == 0 ? 1 : 0;

void ShowWaiting()
{
    Projector? projector = null;
    while (waiting.TryDequeue(out var name))
    {
        projector ??= new(projectors);
        var (passed, report) = projector.Show(name);
        Console.Write(report);
        if (passed) continue;
        Interlocked.Increment(ref failed);
        if (!projector.Ended) continue;
        projector.Dispose();
        projector = null;
    }
    projector?.Dispose();
}

using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text;

namespace Packer;

/// <summary>
/// One run over all content. Each kind's jobs run where their files have changed; then all is checked together, and the files of
/// the game that are affected are written. What the jobs have made stays beside the output for the next run.
/// </summary>
sealed class Packing(string content, string output, TextWriter log, TextWriter errors, bool readsTables)
{
    readonly string _store = output.TrimEnd('/', '\\') + "-made";
    readonly ConcurrentBag<string> _errors = [];

    /// <summary>After so long somebody may think that nothing happens.</summary>
    static readonly TimeSpan Silence = TimeSpan.FromSeconds(5);

    int _made;

    public static int Run(string content, string output) => Run(content, output, Console.Out, Console.Error, readsTables: true);

    /// <param name="readsTables">Whether the game is to read the tables, which must be all that it asks for.</param>
    public static int Run(string content, string output, TextWriter log, TextWriter errors, bool readsTables = false)
    {
        try
        {
            return new Packing(Path.GetFullPath(content), Path.GetFullPath(output), log, errors, readsTables).Run();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            errors.WriteLine($"packer : error : {e.Message}");
            return 1;
        }
    }

    int Run()
    {
        var clock = Stopwatch.StartNew();
        Directory.CreateDirectory(_store);
        using var alone = WaitForOthers();
        for (var mended = new HashSet<string>(); ;)
            try
            {
                return Run(FindJobs(), clock);
            }
            catch (DamagedJobException e) when (mended.Add(e.File))
            {
                File.Delete(e.File);
            }
    }

    int Run(List<Work> jobs, Stopwatch clock)
    {
        var stored = new StoredJob?[jobs.Count];
        var (ready, told) = (0, clock.Elapsed);
        InParallel(jobs.Count, i =>
        {
            stored[i] = Make(jobs[i]);
            lock (log)
            {
                ready++;
                if (clock.Elapsed - told < Silence) return;
                told = clock.Elapsed;
                log.WriteLine($"Content: {ready} of {jobs.Count} parts are ready");
            }
        });

        var results = stored.OfType<StoredJob>().ToList();
        var wrong = _errors.Distinct().Order().Concat(Check(results)).ToList();
        var tables = wrong.Count == 0 && readsTables ? TableCheck.Of(results, _store) : null;
        if (tables != null) wrong = tables.Read();
        wrong.ForEach(errors.WriteLine);
        if (wrong.Count > 0) return 1;

        var written = new GameFiles(output, _store).Write(results);
        RemoveStrays(results);
        if (tables != null) wrong = tables.CheckNames(content, output);
        if (readsTables && wrong.Count == 0) wrong = Films.Make(content, output, _store);
        wrong.ForEach(errors.WriteLine);
        if (wrong.Count > 0) return 1;
        if (_made + written > 0) log.WriteLine($"Content: {_made} of {jobs.Count} parts made anew, {written} files written in {clock.Elapsed.TotalSeconds:0.0} s.");
        var list = output.TrimEnd('/', '\\') + "-unused.txt";
        if (readsTables && (_made > 0 || File.GetLastWriteTimeUtc(list) < File.GetLastWriteTimeUtc(Path.Combine(content, Unused.Meant)))) ListUnused(results, list);
        return 0;
    }

    void ListUnused(List<StoredJob> jobs, string list)
    {
        var unused = Unused.Find(content, jobs).ToList();
        SafeFile.Write(list, stream => stream.Write(Encoding.UTF8.GetBytes(string.Join('\n', unused))));
        if (unused.Count > 0) log.WriteLine($"Content: nobody meets {unused.Count} things that are built: see {list}");
    }

    /// <summary>On threads of their own: the shared ones would soon leave long jobs to two or three among them.</summary>
    static void InParallel(int count, Action<int> work)
    {
        var next = -1;
        Task.WhenAll(Enumerable.Range(0, Math.Min(count, Environment.ProcessorCount)).Select(_ => Task.Factory.StartNew(() =>
        {
            for (int i; (i = Interlocked.Increment(ref next)) < count;) work(i);
        }, TaskCreationOptions.LongRunning))).GetAwaiter().GetResult();
    }

    /// <summary>Two builds may start at once; the second then finds everything done.</summary>
    IDisposable WaitForOthers()
    {
        while (true)
        {
            if (FileLock.Take(Path.Combine(_store, "lock")) is { } alone) return alone;
            Thread.Sleep(50);
        }
    }

    readonly record struct Work(Kind Kind, string Name, List<string> Files);

    List<Work> FindJobs() =>
    [
        .. from kind in Kind.All
           let folder = Path.Combine(content, kind.Folder)
           where Directory.Exists(folder)
           from file in Source.Find(folder, kind.Extension, below: true)
           let name = Path.GetRelativePath(content, file).Replace('\\', '/')
           let job = kind.Group(name)
           where job != null
           group name by (kind, job) into files
           select new Work(files.Key.kind, $"{files.Key.kind.GetType().Name}+{files.Key.job.Replace('/', '+')}", [.. files.Order(StringComparer.Ordinal)])
    ];

    /// <summary>What the job has made, now or earlier; none when it has failed.</summary>
    StoredJob? Make(Work work)
    {
        var file = Path.Combine(_store, work.Name);
        // What is stored names places in this folder. Whoever moves that has all made anew.
        var code = work.Kind.Code + content;
        if (StoredJob.Open(file) is { } stored && stored.IsCurrent(content, work.Files, code)) return stored;

        Interlocked.Increment(ref _made);
        var job = new Job(content, [.. work.Files.Select(f => new Source(content, f))]);
        try
        {
            work.Kind.Make(job);
        }
        catch (ContentException e)
        {
            job.Report(e);
        }
        catch (Exception e)
        {
            job.Report(job.Files[0].Error(1, $"{e.GetType().Name}: {e.Message} {e.StackTrace?.ReplaceLineEndings(" ")}"));
        }
        foreach (var note in job.Notes) lock (log) log.WriteLine(note);
        foreach (var error in job.Errors) _errors.Add(error);
        return job.Errors.Count == 0 ? StoredJob.Write(file, job, code) : null;
    }

    /// <summary>What no job can see by itself: names that are taken twice, and references to what does not exist.</summary>
    IEnumerable<string> Check(List<StoredJob> jobs)
    {
        var assets = new Dictionary<(string, string), string>();
        foreach (var asset in jobs.SelectMany(j => j.Assets))
            if (!assets.TryAdd((asset.Type, asset.Path), asset.Place))
                yield return $"{asset.Place}: error : {asset.Type} '{asset.Path}' is already made at {assets[(asset.Type, asset.Path)]}.";
        var entries = new Dictionary<string, string>();
        foreach (var entry in jobs.SelectMany(j => j.Entries))
            if (!entries.TryAdd(entry.Name, entry.Place))
                yield return $"{entry.Place}: error : The table '{entry.Name}' is already made at {entries[entry.Name]}.";
        // Where a job has failed, much is missing only for that reason.
        if (!_errors.IsEmpty) yield break;
        foreach (var entry in jobs.SelectMany(j => j.Entries))
            if (!entries.ContainsKey(entry.Table)) yield return $"{entry.Place}: error : Only one group of players would have a table '{entry.Table}'.";
        foreach (var reference in jobs.SelectMany(j => j.Assets).SelectMany(a => a.References).Distinct())
            if (!assets.ContainsKey((reference.Type, reference.Path)))
                yield return $"{reference.File}({reference.Line}): error : There is no {reference.Type} '{reference.Path}'.";
    }

    /// <summary>What jobs have made that are no more, and what a killed run has left.</summary>
    void RemoveStrays(List<StoredJob> jobs)
    {
        var used = jobs.Select(j => j.File).ToHashSet();
        foreach (var file in Directory.EnumerateFiles(_store))
            if (!used.Contains(file) && Path.GetFileName(file) is not ("lock" or GameFiles.State or TableCheck.State or Films.State)) File.Delete(file);
    }
}

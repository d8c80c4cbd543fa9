using System.Collections.Concurrent;
using System.Diagnostics;

namespace Packer;

/// <summary>One run over all content: makes what each kind asks for, checks how it fits together, and writes it.</summary>
static class Packing
{
    /// <summary>There is one pack for each group of players. Groups 1 and 2 have no entries of their own yet.</summary>
    const int ConfigPacks = 3;

    public static int Run(string content, string output) => Run(content, output, Console.Out, Console.Error);

    public static int Run(string content, string output, TextWriter log, TextWriter errorLog)
    {
        var clock = Stopwatch.StartNew();
        content = Path.GetFullPath(content);
        var jobs = FindJobs(content);
        Parallel.ForEach(Partitioner.Create(jobs, loadBalance: true), job => Make(job.Kind, job.Job));

        var errors = jobs.SelectMany(j => j.Job.Errors).Concat(Check(jobs)).ToList();
        foreach (var error in errors) errorLog.WriteLine(error);
        if (errors.Count > 0) return 1;

        var assets = jobs.SelectMany(j => j.Job.Assets).OrderBy(a => a.Path, StringComparer.Ordinal).ToList();
        var entries = jobs.SelectMany(j => j.Job.Entries).OrderBy(e => e.Name, StringComparer.Ordinal).ToList();
        Directory.CreateDirectory(output);
        Write(output, "resources.ab", file => BundleWriter.Write(file, assets));
        for (var pack = ConfigPacks - 1; pack > 0; pack--) Write(output, $"config{pack}.dat", _ => { });
        Write(output, "config0.dat", file => ConfigPack.Write(file, entries.Select(e => (e.Name, Lzf.Pack(e.Json)))));
        log.WriteLine($"Packed {assets.Count} assets and {entries.Count} tables in {clock.Elapsed.TotalSeconds:0.00} s.");
        return 0;
    }

    static List<(Kind Kind, Job Job)> FindJobs(string content) =>
    [
        .. from kind in Kind.All
           let folder = Path.Combine(content, kind.Folder)
           where Directory.Exists(folder)
           from file in Directory.EnumerateFiles(folder, "*" + kind.Extension, SearchOption.AllDirectories)
           let name = Path.GetRelativePath(content, file).Replace('\\', '/')
           orderby name
           group name by (kind, kind.Group(name)) into files
           select (files.Key.kind, new Job(content, [.. files.Select(f => new Source(content, f))]))
    ];

    static void Make(Kind kind, Job job)
    {
        try
        {
            kind.Make(job);
        }
        catch (ContentException e)
        {
            job.Report(e);
        }
        catch (Exception e)
        {
            job.Report(job.Files[0].Error(1, $"{e.GetType().Name}: {e.Message} {e.StackTrace?.ReplaceLineEndings(" ")}"));
        }
    }

    /// <summary>What no job can see by itself: names that are taken twice, and references to what does not exist.</summary>
    static IEnumerable<string> Check(List<(Kind Kind, Job Job)> jobs)
    {
        var assets = new Dictionary<(string, string), string>();
        foreach (var asset in jobs.SelectMany(j => j.Job.Assets))
            if (!assets.TryAdd((asset.Type, asset.Path), asset.Place))
                yield return $"{asset.Place}: error : {asset.Type} '{asset.Path}' is already made at {assets[(asset.Type, asset.Path)]}.";
        var entries = new Dictionary<string, string>();
        foreach (var (name, _, place) in jobs.SelectMany(j => j.Job.Entries))
            if (!entries.TryAdd(name, place))
                yield return $"{place}: error : The table '{name}' is already made at {entries[name]}.";
        foreach (var reference in jobs.SelectMany(j => j.Job.Assets).SelectMany(a => a.References))
            if (!assets.ContainsKey((reference.Type, reference.Path)))
                yield return $"{reference.File}({reference.Line}): error : There is no {reference.Type} '{reference.Path}'.";
    }

    /// <summary>The file is either the old one or the whole new one, at any moment.</summary>
    static void Write(string folder, string name, Action<Stream> write)
    {
        var unfinished = Path.Combine(folder, $"{name}.{Environment.ProcessId}.new");
        using (var file = File.Create(unfinished)) write(file);
        File.Move(unfinished, Path.Combine(folder, name), overwrite: true);
    }
}

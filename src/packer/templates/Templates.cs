namespace Packer;

/// <summary>
/// Object trees by path. All files are made together, because a template can use others of any file. README.md in
/// content/ says how they are written.
/// </summary>
sealed class Templates : Kind
{
    public override string Folder => "templates";
    public override string Group(string file) => Folder;

    /// <summary>Templates are checked against the components, so these count, too.</summary>
    public override string Code => base.Code + ComponentTypes.Stamp;

    public override void Make(Job job)
    {
        var sources = new Dictionary<string, Node.Member>();
        foreach (var file in job.Files.AsParallel().AsOrdered().Select(f => Parse(job, f)))
            foreach (var member in file)
                if (!sources.TryAdd(member.Name, member))
                    job.Report(member.Key.Error($"The template '{member.Name}' is already written at {sources[member.Name].Key.Place}."));

        var library = new Library(sources);
        foreach (var (path, key, _) in sources.Values)
            try
            {
                if (library.Find(path, key) is { } template) TemplateWriter.Write(job, path, key, template);
            }
            catch (ContentException e)
            {
                job.Report(e);
            }
    }

    static IReadOnlyList<Node.Member> Parse(Job job, Source file)
    {
        try
        {
            return file.Yaml.Members;
        }
        catch (ContentException e)
        {
            lock (job) job.Report(e);
            return [];
        }
    }

    /// <summary>Templates are read when they are first needed, which may be by another one.</summary>
    sealed class Library(Dictionary<string, Node.Member> sources)
    {
        readonly Dictionary<string, TemplateObject?> _read = [];

        public TemplateObject? Find(string path, Node at)
        {
            if (_read.TryGetValue(path, out var known)) return known;
            if (!sources.TryGetValue(path, out var source)) throw at.Error($"There is no template '{path}'.");
            _read[path] = null;
            return _read[path] = TemplateObject.Read(path[(path.LastIndexOf('/') + 1)..], source.Value,
                use => Find(use.String(), use) ?? throw use.Error($"The template '{use.Text}' has an error, or uses itself."));
        }
    }
}

namespace Packer;

/// <summary>
/// Skeletons, several to a file, each under the path by which the game finds it. All files are read together, so that any
/// skeleton can use another. One that still lacks a picture is only there to be used.
/// </summary>
sealed class Skeletons : Kind
{
    public override string Folder => "skeletons";

    public override string Group(string file) => "";

    /// <summary>The stage says how bones and slots are laid out.</summary>
    public override string Code => base.Code + typeof(SkeletonData).Module.ModuleVersionId;

    public override void Make(Job job)
    {
        var written = new Dictionary<string, Node.Member>();
        foreach (var skeleton in job.Files.SelectMany(f => f.Yaml.Members))
            if (!written.TryAdd(skeleton.Name, skeleton))
                job.Report(skeleton.Key.Error($"The skeleton '{skeleton.Name}' is already made at {written[skeleton.Name].Key.Place}."));

        // Every figure of a sheet is taken from one reading of it.
        var drawings = new Dictionary<string, Drawing>();
        // None while one is being read, and when that failed.
        var rigs = new Dictionary<string, Rig?>();
        foreach (var (name, skeleton) in written)
        {
            if (rigs.TryGetValue(name, out var known) && known == null) continue;
            try
            {
                var rig = Find(name, skeleton.Key);
                if (!rig.IsPattern) SkeletonWriter.Write(job, rig, skeleton.Key);
            }
            catch (ContentException e)
            {
                job.Report(e);
            }
        }

        (Drawing, string) FindDrawing(Node drawn)
        {
            var path = drawn.String();
            var (sheet, id) = (path[..path.LastIndexOf('/')], path[(path.LastIndexOf('/') + 1)..]);
            if (!drawings.TryGetValue(sheet, out var drawing))
            {
                var source = job.Read($"art/sheets/{sheet}.svg");
                if (!File.Exists(source.FullPath)) throw drawn.Error($"There is no drawing {source.FullPath}.");
                drawings[sheet] = drawing = new(source.FullPath, source.Bytes);
            }
            return drawing.Has(id) ? (drawing, id) : throw drawn.Error($"The sheet has no '{id}'.");
        }

        Rig Find(string name, Node at)
        {
            if (rigs.TryGetValue(name, out var known)) return known ?? throw at.Error($"'{name}' cannot be used here: it uses this one, or has an error.");
            if (!written.TryGetValue(name, out var skeleton)) throw at.Error($"There is no skeleton '{name}'.");
            rigs[name] = null;
            return rigs[name] = Rig.Read(skeleton, use => Find(use.String(), use), FindDrawing);
        }
    }
}

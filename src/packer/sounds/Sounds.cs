namespace Packer;

/// <summary>
/// Music and effects. A file with a "form" is one piece, named after its place; every other file is a list of effects, which are
/// found in "Sounds/" unless their name tells another folder.
/// </summary>
sealed class Sounds : Kind
{
    public override string Folder => "sounds";

    /// <summary>Samples also depend on how the stage will unpack them, which a moment of packed sound tells.</summary>
    public override string Code => field ??= base.Code + SampleStamp();

    static uint SampleStamp()
    {
        Span<float> tone = stackalloc float[500];
        for (var i = 0; i < tone.Length; i++) tone[i] = (i * i % 97 - 48) / 100f;
        return Checksum.Of(SamplePacker.Pack(tone, tone));
    }

    public override void Make(Job job)
    {
        var (source, root) = (job.Files[0], job.Files[0].Yaml);
        if (root["form"] != null)
        {
            Write(job, source.Name, root, new Score(root).Play());
            return;
        }
        foreach (var (name, _, node) in root.Members)
            try
            {
                Write(job, name.Contains('/') ? name : "Sounds/" + name, node, Play(root, node));
            }
            catch (ContentException e)
            {
                job.Report(e);
            }
    }

    /// <summary>An effect may be another one, played higher or louder.</summary>
    public static Wave Play(Node root, Node node)
    {
        if (node["use"] is not { } use) return new Effect(node).Play();
        node.Allow("use", "up", "volume");
        var other = root[use.String()] ?? throw use.Error($"There is no effect '{use.Text}' in this file.");
        return new Effect(other, node.Get("up", n => n.Float(), 0)).Play(node.Get("volume", n => n.Float(), 0));
    }

    static void Write(Job job, string path, Node node, Wave wave)
    {
        using var asset = job.Asset<Clip>(path, node);
        asset.Count(wave.Frames);
        asset.Blob(SamplePacker.Pack(wave.Left, wave.Right));
    }
}

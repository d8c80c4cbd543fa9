namespace Packer;

/// <summary>A configuration table: one file, one entry of the configuration packs, named after the file. It holds one member: the items.</summary>
sealed class Tables : Kind
{
    public override string Folder => "tables";

    public override void Make(Job job)
    {
        var source = job.Files[0];
        var root = source.Yaml;
        if (root.Members.Count != 1) throw root.Error("A table has exactly one member, which holds its items.");
        job.Entry(source.Name, Json.Write(root), root);
    }
}

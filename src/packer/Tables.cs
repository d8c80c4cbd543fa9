using Brisklume;

namespace Packer;

/// <summary>
/// A configuration table: one file, one entry of the configuration packs, named after the file. It holds one member: the items.
/// One in the folder group1 takes the place of the table of that name for the players of group 1.
/// </summary>
sealed class Tables : Kind
{
    public const string GroupFolder = "group";

    static readonly string[] Groups = [.. Enumerable.Range(1, GameConfig.CONF_VERSIONS.Length - 1).Select(static group => $"{GroupFolder}{group}")];

    public override string Folder => "tables";

    public override void Make(Job job)
    {
        var source = job.Files[0];
        var root = source.Yaml;
        if (source.Name.LastIndexOf('/') is > 0 and var end && !Groups.Contains(source.Name[..end])) throw root.Error($"Tables have no folders but those of groups of players: {string.Join(", ", Groups)}.");
        if (root.Members.Count != 1) throw root.Error("A table has exactly one member, which holds its items.");
        job.Entry(source.Name, Json.Write(root), root);
    }
}

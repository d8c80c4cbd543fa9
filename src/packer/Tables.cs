using System.Text.Json.Nodes;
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
        job.Entry(source.Name, Path.GetFileName(source.Name) == "LevelSetConf" ? WithLastLevel(job, root) : Json.Write(root), root);
    }

    /// <summary>The last main level that there is, so that nobody has to write it down. A table that names another one holds back those above it.</summary>
    static byte[] WithLastLevel(Job job, Node root)
    {
        var table = (JsonObject)Json.ToJson(root)!;
        var levels = job.ReadFolder("levels").SelectMany(static file => file.Yaml.Members).Select(static level => level.Key.Int()).Where(static id => id < GameConfig.FirstBonusLevel);
        ((JsonObject)table.First().Value!).TryAdd("maxOpenedLevel", new JsonObject { ["Value"] = levels.DefaultIfEmpty().Max() });
        return Json.Write(table);
    }
}

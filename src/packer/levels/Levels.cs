using System.Text.Json.Nodes;
using Brisklume;

namespace Packer;

/// <summary>
/// Levels by their numbers, in any number of files. The table "levels" says what each is about; its boards have a table of
/// their own, which is read when the level is played.
/// </summary>
sealed class Levels : Kind
{
    public override string Folder => "levels";
    public override string Group(string file) => Folder;

    /// <summary>The game numbers all that can lie on a board, and its own readers check each level.</summary>
    public override string Code => base.Code + typeof(ElementType).Module.ModuleVersionId;

    public override void Make(Job job)
    {
        // What pieces can look like, in whichever skeleton.
        HashSet<string> looks = [.. job.ReadFolder("skeletons/board").SelectMany(static file => file.Yaml.Members).SelectMany(static skeleton => skeleton.Value["skins"]?.Members ?? []).Select(static skin => skin.Name)];
        var known = new SortedDictionary<int, (Node.Member Written, JsonObject Level)>();
        foreach (var member in job.Files.SelectMany(f => f.Yaml.Members))
            try
            {
                var id = member.Key.Int();
                if (known.TryGetValue(id, out var first)) throw member.Key.Error($"Level {id} is already made at {first.Written.Key.Place}.");
                var (level, seeds) = LevelReader.Read(id, member.Key, member.Value);
                LevelCheck.Run(level, seeds, member.Value, looks);
                known[id] = (member, level);
                job.Entry($"seeds_{id}", Json.Write(new JsonObject { ["seeds"] = seeds }), member.Key);
            }
            catch (ContentException e)
            {
                job.Report(e);
            }
        job.Entry("levels", Json.Write(new JsonObject { ["levels"] = new JsonArray([.. known.Values.Select(k => k.Level)]) }), job.Files[0].Yaml);
    }
}

using System.Security.Cryptography;
using System.Text;
using Brisklume;
using WqKit;

namespace Packer;

/// <summary>
/// Lets the game read all tables as it does at its start. What it complains of is an error, and so is a setting that it never
/// asks for, as a misspelled one is, and a name of what isn't there.
/// </summary>
sealed class TableCheck
{
    /// <summary>Remembers for which tables, and which state of the game, all was well.</summary>
    public const string State = "tables";

    /// <summary>A table that some reader has asked for, as it is written and as it was handed over.</summary>
    sealed record Table(Node Written, WqJSONObject Read);

    readonly Dictionary<string, (StoredJob Job, StoredEntry Entry)> _entries;
    readonly HashSet<string> _assets;
    readonly List<Table> _asked = [];
    readonly List<string> _errors = [];
    readonly string _state, _stamp;

    /// <summary>The players whose tables are read.</summary>
    int _group;

    TableCheck(IReadOnlyList<StoredJob> jobs, string store)
    {
        _entries = jobs.SelectMany(j => j.Entries.Select(e => (j, e))).ToDictionary(e => e.e.Name);
        _assets = [.. jobs.SelectMany(static j => j.Assets).Select(static asset => asset.Path)];
        // Of pictures and sounds only the names matter.
        var parts = jobs.SelectMany(static j => j.Assets).Select(static asset => asset.Path + (asset.Type is nameof(SceneObject) or nameof(SkeletonData) ? asset.Hash : ""));
        var names = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', parts.Order(StringComparer.Ordinal)))));
        _state = Path.Combine(store, State);
        _stamp = $"{typeof(GameConfig).Module.ModuleVersionId}{typeof(TableCheck).Module.ModuleVersionId}" + names + string.Concat(jobs.SelectMany(j => j.Entries).Select(e => e.Name + e.Hash));
    }

    /// <summary>None when nothing has changed since all was well.</summary>
    public static TableCheck? Of(IReadOnlyList<StoredJob> jobs, string store) => new TableCheck(jobs, store) is var check && File.Exists(check._state) && File.ReadAllText(check._state) == check._stamp ? null : check;

    /// <summary>The errors, each with its place.</summary>
    public List<string> Read()
    {
        ForEachGroup(group =>
        {
            ReadAll(group);
            // What can't be read would only be found missing again.
            if (_errors.Count == 0) _errors.AddRange(Books.Check(Written(), path => _assets.Contains(AssetPath.Normal(path))));
        });
        return [.. _errors.Distinct()];
    }

    /// <summary>Those of all players come last, and stay read for whoever needs them.</summary>
    void ForEachGroup(Action<int> check)
    {
        var player = Directory.CreateTempSubdirectory("packer");
        Folders.Data = player.FullName;
        GameConfig.TableSource = Find;
        try
        {
            foreach (var group in _entries.Values.Select(static e => e.Entry.Group).Append(0).Distinct().OrderDescending()) check(group);
        }
        finally
        {
            GameConfig.TableSource = null;
            player.Delete(recursive: true);
        }
    }

    /// <summary>Names in tables and scenes that belong to nothing. All has been read and written by now, so the game can tell what there is.</summary>
    public List<string> CheckNames(string content, string output)
    {
        var mounted = Assets.MountContent(output);
        var scenes = Source.Find(Path.Combine(content, "scenes")).Order(StringComparer.Ordinal).Select(static file => Node.Read(file, File.ReadAllBytes(file)));
        ForEachGroup(group =>
        {
            if (group != _group) ReadAll(group);
            _errors.AddRange(Written().SelectMany(Names.OfTable));
        });
        _errors.AddRange(scenes.SelectMany(Names.OfScenes));
        foreach (var source in mounted) Assets.Unmount(source);
        if (_errors.Count == 0) SafeFile.Write(_state, s => s.Write(Encoding.UTF8.GetBytes(_stamp)));
        return [.. _errors.Distinct()];
    }

    void ReadAll(int group)
    {
        _group = group;
        foreach (var (reader, read) in GameConfig.Instance!.Tables()) Read(typeof(GameConfig).Assembly.GetType($"{nameof(Brisklume)}.{reader}"), read);
    }

    /// <summary>The tables of these players, as somebody has written them.</summary>
    IEnumerable<Node> Written() => _entries.Values.Where(e => Find(e.Entry.Table, out var own) && own == e).Select(Written).OfType<Node>();

    bool Find(string name, out (StoredJob Job, StoredEntry Entry) found) => _entries.TryGetValue($"{Tables.GroupFolder}{_group}/{name}", out found) || _entries.TryGetValue(name, out found);

    WqJSONObject? Find(string name)
    {
        if (!Find(name, out var found))
        {
            _errors.Add($"packer : error : The game reads a table '{name}' at its start, but there is none.");
            return null;
        }
        using var file = File.OpenRead(found.Job.File);
        var read = WqJSON.Deserialize(Encoding.UTF8.GetString(Lzf.Unpack(found.Job.Read(file, found.Entry.Json))), omitError: true)!;
        if (Written(found) is { } written) _asked.Add(new(written, read));
        return read;
    }

    /// <summary>The table as somebody has written it; levels and texts are none.</summary>
    static Node? Written((StoredJob Job, StoredEntry Entry) table)
    {
        var source = table.Entry.Place[..table.Entry.Place.LastIndexOf('(')];
        return Path.GetFileNameWithoutExtension(source) == table.Entry.Table ? Node.Read(source, File.ReadAllBytes(source)) : null;
    }

    void Read(Type? reader, Action read)
    {
        _asked.Clear();
        using var reading = new GameReading();
        reading.Run(read);
        if (_asked.Count == 0) return;
        foreach (var complaint in reading.Complaints)
        {
            var place = _asked.Select(t => Find(t.Written, t.Read, reading.Culprit)).FirstOrDefault(n => n != null) ?? _asked[^1].Written;
            _errors.Add(place.Error($"The game can't read this: {complaint}").Message);
        }
        if (reader == null) return;
        foreach (var table in _asked)
            // One of which nothing was taken is kept for later.
            if (reading.HasRead(table.Read))
                foreach (var (name, key, _) in Unread(table.Written, table.Read, reading)) _errors.Add(key.Error($"The game never asks for '{name}'.").Message);
    }

    /// <summary>Where a value is written.</summary>
    static Node? Find(Node written, WqJSONObject? read, WqJSONObject? value) => read == null || value == null ? null
        : ReferenceEquals(read, value) ? written
        : written.Members.Select(m => Find(m.Value, read.Get(m.Name), value)).Concat(written.Items.Select((item, i) => Find(item, read.Get(i), value)))
            .FirstOrDefault(n => n != null);

    /// <summary>The outermost members of which nobody has taken a thing.</summary>
    static IEnumerable<Node.Member> Unread(Node written, WqJSONObject? read, GameReading reading) =>
        written.Members.SelectMany(m => reading.HasRead(read?.Get(m.Name)) ? Unread(m.Value, read?.Get(m.Name), reading) : [m])
            .Concat(written.Items.SelectMany((item, i) => Unread(item, read?.Get(i), reading)));
}

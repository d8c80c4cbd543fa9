using System.Security.Cryptography;
using System.Text;
using Brisklume;

namespace Packer;

/// <summary>Writes the files that the game loads, each only when something in it has changed.</summary>
sealed class GameFiles(string output, string store)
{
    /// <summary>Remembers from which results each file was written.</summary>
    public const string State = "written";

    readonly string _state = Path.Combine(store, State);
    readonly Dictionary<string, (string Recipe, string Length)> _before = [];
    readonly Dictionary<string, string> _now = [];
    int _written;

    /// <summary>Returns how many files were written.</summary>
    public int Write(List<StoredJob> jobs)
    {
        ReadState();
        var bundles = jobs.SelectMany(j => j.Assets.Select(a => (Job: j, Asset: a))).GroupBy(a => AssetPath.BundleOf(a.Asset.Path))
            .ToDictionary(g => g.Key, g => g.OrderBy(a => a.Asset.Path, StringComparer.Ordinal).ThenBy(a => a.Asset.Type, StringComparer.Ordinal).ToList());
        foreach (var (name, assets) in bundles)
            Write(name, assets.Select(a => $"{a.Asset.Hash} {a.Asset.Type} {a.Asset.Path}"), stream => BundleWriter.Write(stream, assets));
        var manifests = new Manifests(output, bundles);
        var art = manifests.Bundles.Select(b => b + _now[b]).ToList();
        Write("AssetBundles/d-assets.json.txt", art, manifests.WriteAssets);
        Write("AssetBundles/d-dependencies.json.txt", art, manifests.WriteDependencies);

        var lengths = _now.Keys.Order(StringComparer.Ordinal).Select(name => $"{LengthOf(name)} {name}").ToList();
        Write(Boot.FileList, lengths, stream => stream.Write(Encoding.UTF8.GetBytes(string.Join('\n', lengths))));

        // The base pack comes last: where it is, everything is.
        var entries = jobs.SelectMany(j => j.Entries.Select(e => (Job: j, Entry: e))).OrderBy(e => e.Entry.Name, StringComparer.Ordinal).ToList();
        for (var group = GameConfig.CONF_VERSIONS.Length - 1; group >= 0; group--)
        {
            var own = entries.FindAll(e => e.Entry.Group == group);
            Write($"config{group}.dat", own.Select(e => $"{e.Entry.Hash} {e.Entry.Name}"), stream => ConfigPack.Write(stream, own));
        }
        RemoveStrays();
        if (_written > 0) SafeFile.Write(_state, s => s.Write(Encoding.UTF8.GetBytes(string.Concat(_now.Select(n => $"{n.Value} {LengthOf(n.Key)} {n.Key}\n")))));
        return _written;
    }

    void ReadState()
    {
        if (!File.Exists(_state)) return;
        foreach (var line in File.ReadLines(_state))
            if (line.Split(' ', 3) is [var recipe, var length, var name]) _before[name] = (recipe, length);
    }

    /// <summary>None for a file that is missing.</summary>
    string LengthOf(string name) => new FileInfo(Path.Combine(output, name)) is { Exists: true } file ? $"{file.Length}" : "";

    void Write(string name, IEnumerable<string> parts, Action<Stream> write)
    {
        var recipe = _now[name] = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes($"{Bundle.Magic}\n{string.Join('\n', parts)}")).AsSpan(0, 16));
        if (_before.TryGetValue(name, out var before) && before == (recipe, LengthOf(name))) return;
        // A run that is killed from here on leaves nobody who knows what the files hold: the next one writes them all.
        if (_written++ == 0) File.Delete(_state);
        SafeFile.Write(Path.Combine(output, name), write);
    }

    /// <summary>Bundles of what is gone, and what a killed run has left.</summary>
    void RemoveStrays()
    {
        foreach (var file in Directory.EnumerateFiles(output, "*", SearchOption.AllDirectories))
        {
            var name = Path.GetRelativePath(output, file).Replace('\\', '/');
            if (!_now.ContainsKey(name) && (name.EndsWith(".ab") || name.EndsWith(SafeFile.Unfinished))) File.Delete(file);
        }
    }
}

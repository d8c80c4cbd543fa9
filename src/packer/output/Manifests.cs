/*
 * Writes two JSON lists from the bundles whose names begin with AssetBundles/, in ordinal order so
 * that the lists don't depend on the order of the input. WriteAssets takes size and MD5 from the
 * files on disk, so the bundles must be written before it is called. WriteDependencies works from
 * the assets in memory: it maps asset paths to bundles, then WriteNeeds lists what each bundle
 * needs.
 */
using System.Security.Cryptography;
using System.Text.Json;

namespace Packer;

/// <summary>The two lists by which the game finds downloadable art: of all bundles, and of what is in them.</summary>
sealed class Manifests(string folder, IEnumerable<KeyValuePair<string, List<(StoredJob Job, StoredAsset Asset)>>> bundles)
{
    readonly List<KeyValuePair<string, List<(StoredJob Job, StoredAsset Asset)>>> _art =
        [.. bundles.Where(b => b.Key.StartsWith("AssetBundles/")).OrderBy(b => b.Key, StringComparer.Ordinal)];

    public IEnumerable<string> Bundles => _art.Select(b => b.Key);

    public void WriteAssets(Stream to) => Json.Write(to, json =>
    {
        json.WriteStartArray("assets");
        foreach (var name in Bundles)
        {
            var file = Path.Combine(folder, name);
            json.WriteStartObject();
            json.WriteString("name", FileName(name));
            json.WriteNumber("size", new FileInfo(file).Length);
            json.WriteString("hash", Md5(file));
            json.WriteBoolean("pack", true);
            json.WriteEndObject();
        }
        json.WriteEndArray();
    });

    public void WriteDependencies(Stream to) => Json.Write(to, json =>
    {
        json.WriteStartObject("scenes");
        json.WriteEndObject();
        json.WriteStartObject("assets");
        // An asset whose type has no extension, where ExtensionOf gives null, is left out of this
        // map.
        foreach (var (name, assets) in _art)
            foreach (var (_, asset) in assets)
                if (AssetPath.ExtensionOf(asset.Type) is { } extension) json.WriteString(asset.Path + extension, FileName(name));
        json.WriteEndObject();
        json.WriteStartObject("bundles");
        WriteNeeds(json);
        json.WriteEndObject();
    });

    static string FileName(string bundle) => bundle[(bundle.LastIndexOf('/') + 1)..];

    static string Md5(string file)
    {
        using var stream = File.OpenRead(file);
        return Convert.ToHexString(MD5.HashData(stream));
    }

    /// <summary>What a bundle needs loaded first, in that order. In a circle each comes before the one that began it.</summary>
    void WriteNeeds(Utf8JsonWriter json)
    {
        // A reference to a bundle under AssetBundles/ must lead to one that is in _art, or the
        // lookup in Visit throws.
        var needs = _art.ToDictionary(b => b.Key, b => b.Value.SelectMany(a => a.Asset.References).Select(r => AssetPath.BundleOf(r.Path))
            .Where(n => n.StartsWith("AssetBundles/")).Distinct().ToList());
        foreach (var name in Bundles)
        {
            var order = new List<string>();
            // Visit adds a bundle after what it needs, so the bundle itself comes last and is cut
            // off below. If a needs b and b needs c, the order is c, b, a, and the list for a is
            // c, b.
            Visit(name, [], order);
            json.WriteStartArray(FileName(name));
            foreach (var need in order[..^1]) json.WriteStringValue(FileName(need));
            json.WriteEndArray();
        }

        void Visit(string name, HashSet<string> seen, List<string> order)
        {
            // Marking a bundle before going down ends a circle: if a and b need each other, the
            // walk from a turns back at the second a and gives b, a.
            if (!seen.Add(name)) return;
            foreach (var need in needs[name]) Visit(need, seen, order);
            order.Add(name);
        }
    }
}

namespace Brisklume;

/// <summary>An open bundle, and who needs it.</summary>
public sealed class LoadedAssetBundle
{
    readonly string _name;
    readonly Bundle _bundle;
    readonly HashSet<string> _tags = [];

    public LoadedAssetBundle(string name, Bundle bundle, string? tag = null)
    {
        (_name, _bundle) = (name, bundle);
        AddTag(tag);
    }

    public string name => _name;
    public Bundle bundle => _bundle;

    /// <summary>Nobody needs it any more.</summary>
    public bool unloadable => _tags.Count == 0;

    public void AddTag(string? tag)
    {
        if (!string.IsNullOrEmpty(tag)) _tags.Add(tag);
    }

    /// <summary>Whether it had the tag.</summary>
    public bool RemoveTag(string? tag) => !string.IsNullOrEmpty(tag) && _tags.Remove(tag);
}

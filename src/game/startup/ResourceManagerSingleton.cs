/*
 * Takes requests for files into a queue and works through them a little in every update.
 * LoadResources and LoadConfigs only enqueue; OnUpdate sends the request, looks whether it is
 * done, has Keep decrypt and parse the bytes, and then tells the listeners. What came is held in
 * one table for each kind of content, from which the getters hand it out by name. Callers should
 * therefore wait for ItemLoadComplete or AllLoadComplete, or ask IsResourceLoaded, before they
 * read.
 */
using WqKit;

namespace Brisklume;

/// <summary>Fetches single files of what ships with the game, one after the other, and keeps each by its name.</summary>
public sealed class ResourceManagerSingleton : Singleton<ResourceManagerSingleton>
{
    const int MAX_CONNECTIONS = 1;

    /// <summary>
    /// In these tables a name with a null value means that the file came but gave nothing usable; a
    /// name that is absent hasn't come, has failed or was removed. A later file of the same kind
    /// and name replaces the earlier one.
    /// </summary>
    readonly Dictionary<string, string?> _texts = [];
    readonly Dictionary<string, WqJSONObject?> _jsons = [];
    readonly Dictionary<string, byte[]?> _bins = [];
    readonly Dictionary<string, Texture?> _textures = [];
    readonly Dictionary<string, SceneObject?> _prefabs = [];

    readonly Queue<ResourceItem> _waitingItems = [];

    /// <summary>What is on its way, with the request for each in the same place.</summary>
    readonly List<ResourceItem> _loadingItems = new(MAX_CONNECTIONS);
    readonly List<WebRequest> _loaders = new(MAX_CONNECTIONS);

    string _streamingAssetsURL = "";

    /// <summary>The address of the folder that ships with the game.</summary>
    public string streamingAssetsURL => _streamingAssetsURL;

    /// <summary>One is there, or has failed; and there are no more.</summary>
    public event Action<ResourceItem>? ItemLoadComplete;
    public event Action? AllLoadComplete;

    /// <summary>
    /// The closing slash lets LoadConfigs join folder names directly, so this must have run before
    /// tables are asked for.
    /// </summary>
    protected override void OnCreate() => _streamingAssetsURL = AssetManager.GetFileURL(Folders.Content) + "/";

    public void LoadResources(params ResourceItem[] items)
    {
        foreach (var item in items) _waitingItems.Enqueue(item);
    }

    /// <summary>Fetches tables as the player's group has them.</summary>
    public void LoadConfigs(params string[] names)
    {
        // Group 2 reads from "config2"; a group of zero or below, or none, reads from plain
        // "config".
        var folder = GameConfig.Instance!.groupID is > 0 and var group ? $"config{group}" : "config";
        foreach (var name in names) LoadResources(new ResourceItem(name, ResourceType.Json, $"{_streamingAssetsURL}{folder}/{name}.conf", true));
    }

    /// <summary>Whether something came under this name, though it may have been damaged.</summary>
    public bool IsResourceLoaded(string name, ResourceType type) => type switch
    {
        ResourceType.Text => _texts.ContainsKey(name),
        ResourceType.Json => _jsons.ContainsKey(name),
        ResourceType.Bin => _bins.ContainsKey(name),
        ResourceType.Texture => _textures.ContainsKey(name),
        ResourceType.Prefab => _prefabs.ContainsKey(name),
        _ => false,
    };

    public string? GetText(string name, bool remove = false) => Get(_texts, name, remove);
    public WqJSONObject? GetJson(string name, bool remove = false) => Get(_jsons, name, remove);
    public byte[]? GetBytes(string name, bool remove = false) => Get(_bins, name, remove);
    public Texture? GetTexture(string name, bool remove = false) => Get(_textures, name, remove);
    public SceneObject? GetPrefab(string name, bool remove = false) => Get(_prefabs, name, remove);

    public bool IsConfigLoaded(string name) => IsResourceLoaded(name, ResourceType.Json);
    public WqJSONObject? GetConfig(string name, bool remove = false) => GetJson(name, remove);

    /// <summary>
    /// Null comes back both for an unknown name and for a damaged file. With remove the table lets
    /// go of the item, and IsResourceLoaded is false for it from then on.
    /// </summary>
    static T? Get<T>(Dictionary<string, T?> table, string name, bool remove) where T : class
    {
        var item = table.GetValueOrDefault(name);
        if (remove) table.Remove(name);
        return item;
    }

    protected override void OnUpdate()
    {
        FillLoadingItems();
        // With nothing under way it ends here, so AllLoadComplete isn't told again in every idle
        // update.
        if (_loadingItems.Count == 0) return;
        // Going backwards keeps the places still to be visited unchanged when an entry is taken
        // out.
        for (var i = _loadingItems.Count - 1; i >= 0; i--)
        {
            var (item, loader) = (_loadingItems[i], _loaders[i]);
            if (!loader.Done) continue;
            // Both lists lose the same place together, or items and requests would no longer
            // match. This comes before Keep and the listeners, so an error there can't bring the
            // same item round again.
            _loadingItems.RemoveAt(i);
            _loaders.RemoveAt(i);
            // A failed request stores nothing, but its item is still announced; listeners must ask
            // IsResourceLoaded to tell the two apart.
            if (loader.Succeeded) Keep(item, loader.Bytes);
            ItemLoadComplete.Tell(item);
        }
        if (_loadingItems.Count > 0) return;
        // Listeners may have enqueued more while they were told of an item; that is started first,
        // and AllLoadComplete waits for it.
        FillLoadingItems();
        if (_loadingItems.Count == 0) AllLoadComplete.Tell();
    }

    void FillLoadingItems()
    {
        if (_loadingItems.Count > 0) return;
        while (_loadingItems.Count < MAX_CONNECTIONS && _waitingItems.TryDequeue(out var item))
        {
            _loadingItems.Add(item);
            _loaders.Add(new WebRequest(item.url).Send());
        }
    }

    void Keep(ResourceItem item, byte[] bytes)
    {
        // A texture skips decryption even when it is marked as encrypted, and is read below from
        // the bytes as they came.
        var plain = item.isEncrypted && item.type != ResourceType.Texture ? WqXXTea.Decrypt(bytes, GameConfig.CONF_CRY_KEY) : bytes;
        var text = plain == null || item.type is not (ResourceType.Text or ResourceType.Json) ? null : FileUtil.ByteArrToString(plain);
        switch (item.type)
        {
            case ResourceType.Text: _texts[item.name] = text; break;
            case ResourceType.Json: _jsons[item.name] = StringUtil.DeserializeFromStringToWqJson(text); break;
            case ResourceType.Bin: _bins[item.name] = plain; break;
            case ResourceType.Texture: _textures[item.name] = ReadTexture(item, bytes); break;
        }
    }

    /// <summary>A picture may claim any size, and fail in any way: the others must come all the same.</summary>
    static Texture? ReadTexture(ResourceItem item, byte[] bytes)
    {
        // An error that got out of here would end OnUpdate before the item is announced. The null
        // returned instead is stored under the name.
        try { return TextureFiles.Read(bytes); }
        catch (Exception e)
        {
            Log.Error($"The picture {item.name} cannot be read", e);
            return null;
        }
    }
}

using System.Text;
using WqKit;

namespace Brisklume;

/// <summary>
/// Keeps what happens in the game as lines of a file in the data folder. Nothing is sent; whoever wants to takes what waits from
/// <see cref="LoadQueue"/> and makes a signed message of it. Nothing in it says who plays: a number stands for him.
/// </summary>
public abstract class WqTracker : Component
{
    /// <summary>Nothing is told while it is off.</summary>
    public bool isOn = true;

    /// <summary>Names the game to whoever gets its messages, and proves that they come from it.</summary>
    public string appId = "", signKey = "";

    /// <summary>The file with the number that stands for the player, its key, and the file with all that was told.</summary>
    public string cacheInfoFile = "/iititi.bin", infoKey = "RefMark", cacheFile = "/iitit.bin";

    /// <summary>Seconds between two writes.</summary>
    public double saveInterval = 10;

    /// <summary>What is told twice in a second is kept once.</summary>
    public bool checkUnique = true;

    /// <summary>Not written yet.</summary>
    readonly List<TrackItem> _queue = [];
    readonly HashSet<string> _cacheCheckUniqueKeys = [];
    long _cacheTime;
    double _lastSave;
    DeviceID? _deviceID;

    LineFile QueueFile => field ??= new(cacheFile);

    // ---- who plays

    /// <summary>Stays the same for as long as its file is there, whatever becomes of the settings.</summary>
    public DeviceID TrackId
    {
        get
        {
            _deviceID ??= InitInfo();
            if (_deviceID == null) SaveInfo(NativeUtil.GetDeviceIdentifier());
            return _deviceID!.Value;
        }
    }

    /// <summary>None in a file that is missing or damaged.</summary>
    DeviceID? InitInfo()
    {
        if (FileUtil.SafeReadAllBytes(Folders.Data + cacheInfoFile) is not { } bytes) return null;
        if (StringUtil.DeserializeFromStringToWqJson(WqXXTea.DecryptToString(bytes, infoKey)) is not { isDict: true } json) return null;
        return json.Get("deviceID") is { isDict: true } known && known.GetString("id", "") is { Length: > 0 } id ? new((DeviceIDType)known.GetInt("type", 0), id) : null;
    }

    void SaveInfo(DeviceID id)
    {
        _deviceID = id;
        var json = SaveWriter.Dict(("deviceID", SaveWriter.Dict(("type", (int)id.type), ("id", id.id))));
        FileUtil.SafeWriteAllBytes(Folders.Data + cacheInfoFile, WqXXTea.Encrypt(WqJSON.Serialize(json, true), infoKey));
    }

    // ---- what happens

    protected void Queue(string action, int level, IReadOnlyList<string> values)
    {
        if (!isOn) return;
        var item = new TrackItem(Clock.Now.ToUnixTimeSeconds(), action, values, level, GameConfig.Instance?.confVersion ?? 0, Device.AppVersion);
        if (item.time != _cacheTime) _cacheCheckUniqueKeys.Clear();
        _cacheTime = item.time;
        if (!checkUnique || _cacheCheckUniqueKeys.Add(item.GetUniqueKey())) _queue.Add(item);
    }

    void SaveQueue()
    {
        _lastSave = Clock.UnscaledTime;
        if (_queue.Count == 0) return;
        var lines = new StringBuilder();
        foreach (var item in _queue) lines.Append(WqJSON.Serialize(item.SerializeToJson(), true)).Append('\n');
        QueueFile.Write(lines.ToString());
        _queue.Clear();
    }

    /// <summary>All that was told, in this run and before; the oldest goes when it is too much.</summary>
    public List<TrackItem> LoadQueue()
    {
        SaveQueue();
        return [.. QueueFile.Read().Select(TrackItem.Read).OfType<TrackItem>()];
    }

    protected override void OnUpdate()
    {
        if (Clock.UnscaledTime - _lastSave > saveInterval) SaveQueue();
    }

    protected override void OnPause(bool paused) => SaveQueue();

    /// <summary>Others may still tell something while the game ends.</summary>
    protected override void OnDestroy() => SaveQueue();

    // ---- messages

    /// <summary>What tells somebody else of these events; none without any. Its versions are those of the first.</summary>
    public WqJSONObject? BuildTrackMessage(IReadOnlyList<TrackItem> events) => events is not [var first, ..] ? null
        : SaveWriter.Dict(("app", appId), ("client", "Android"), ("uid", TrackId.id), ("confVersion", first.confVersion), ("ver", first.appVersion),
            ("fbid", GameManager.Instance?.User?.fbId ?? ""), ("events", SaveWriter.List(events.Select(static item => item.ToMessage()))));

    /// <summary>The same as a text in plain ASCII, with its signature. Both are empty without any events.</summary>
    public void BuildMessage(IReadOnlyList<TrackItem> events, out string text, out string signature)
    {
        (text, signature) = ("", "");
        if (BuildTrackMessage(events) is not { } message) return;
        text = WqJSON.Serialize(message, true);
        signature = WqSecurity.Md5Sum(text + signKey);
    }
}

using System.Globalization;
using System.Text;
using WqKit;

namespace Brisklume;

/// <summary>
/// Keeps what happens in the game as lines of a file in the data folder. Nothing is sent, and nothing in it says who plays: a number
/// that this installation has drawn at random stands for him.
/// </summary>
public abstract class WqTracker : Component
{
    /// <summary>Seconds between two writes.</summary>
    const double SaveInterval = 10;

    readonly LineFile _file = new("events.jsonl");
    readonly StringBuilder _queue = new();

    /// <summary>What was told in this second: the same again is told once.</summary>
    readonly HashSet<string> _cacheCheckUniqueKeys = [];
    long _cacheTime;
    double _lastSave;

    protected void Queue(string action, int level, IReadOnlyList<string> values)
    {
        var time = Clock.Now.ToUnixTimeSeconds();
        if (time != _cacheTime) _cacheCheckUniqueKeys.Clear();
        _cacheTime = time;
        if (!_cacheCheckUniqueKeys.Add($"{action}_{level}_{string.Join('_', values)}")) return;

        var json = WqJSONObject.CreateDict();
        json.Add("uid", Device.Id);
        json.Add("ver", Device.AppVersion);
        json.Add("confVersion", GameConfig.Instance?.confVersion ?? 0);
        json.Add("action", action);
        json.Add("level", level);
        json.Add("time", time.ToString(CultureInfo.InvariantCulture));
        // A value keeps its number when those before it are empty.
        for (var i = 0; i < values.Count; i++)
            if (values[i] != "") json.Add(string.Create(CultureInfo.InvariantCulture, $"v{i + 1}"), values[i]);
        _queue.Append(WqJSON.Serialize(json, true)).Append('\n');
    }

    void SaveQueue()
    {
        _lastSave = Clock.UnscaledTime;
        if (_queue.Length == 0) return;
        _file.Write(_queue.ToString());
        _queue.Clear();
    }

    protected override void OnUpdate()
    {
        if (Clock.UnscaledTime - _lastSave > SaveInterval) SaveQueue();
    }

    protected override void OnPause(bool paused) => SaveQueue();
    protected override void OnQuit() => SaveQueue();
}

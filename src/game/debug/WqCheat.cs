using System.Collections;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using WqKit;

namespace Brisklume;

public interface WqCheatListener
{
    void OnAuthorChanged(bool before, bool now);
}

/// <summary>
/// The lock of the makers' tools. It is open on a device whose data folder holds the answer to a text, and that text is a setting of the same folder.
/// The game ships without one, and then no answer is right.
/// </summary>
public sealed class WqCheat : Component
{
    /// <summary>The text, and a number and a name that can be mixed into it.</summary>
    const string CheckBase = "CheatCheckBase", CheckCode = "CheatCheckCode", CheckApp = "CheatCheckApp";

    /// <summary>Who can be asked for the answer; nobody by default.</summary>
    const string CheckUrl = "CheatCheckUrl";

    public static WqCheat? instance { get; private set; }

    /// <summary>Whether whoever plays is a maker.</summary>
    public bool authorized { get; private set; }

    readonly List<WqCheatListener> _listeners = [];
    string _userId = "", _code = "";

    static string appId => Prefs.Get(CheckApp, "");
    static string LocalFile => Path.Combine(Folders.Data, "wqauth.bin");

    /// <summary>Whether this device has a text to which there can be an answer.</summary>
    public static bool IsSet => Prefs.Get(CheckBase, "") != "";

    protected override void OnCreate()
    {
        if (instance.Alive() != null)
        {
            Object.Destroy();
            return;
        }
        instance = this;
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(instance, this)) instance = null;
    }

    public void AddListener(WqCheatListener listener)
    {
        if (!_listeners.Contains(listener)) _listeners.Add(listener);
    }

    /// <summary>Opens the lock if the answer lies in the data folder.</summary>
    public void TryLocalGetAuth() => ChangeAuthorized(IsSet && File.Exists(LocalFile) && CheckAuthor(FileUtil.SafeReadAllText(LocalFile)?.TrimEnd()));

    /// <summary>Takes the answer away. False when there is none.</summary>
    public bool DeleteLocalDataFile()
    {
        if (!File.Exists(LocalFile)) return false;
        File.Delete(LocalFile);
        ChangeAuthorized(false);
        return true;
    }

    string GetAuthorBase()
    {
        var text = $"{Prefs.Get(CheckBase, "")}/{Prefs.Get(CheckCode, 0).ToString(CultureInfo.InvariantCulture)}";
        return WqSecurity.Md5Sum(appId != "" && _userId != "" ? $"{text}/{appId}{_userId}" : text);
    }

    bool CheckAuthor(string? answer) =>
        IsSet && answer is { Length: > 0 } && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(answer), Encoding.UTF8.GetBytes(GetAuthorBase()));

    /// <summary>They are told first, and decide for themselves whether anything is new.</summary>
    void ChangeAuthorized(bool now)
    {
        for (var i = _listeners.Count - 1; i >= 0; i--)
            if (_listeners[i] is StageObject gone && gone == null) _listeners.RemoveAt(i);
            else _listeners[i].OnAuthorChanged(authorized, now);
        authorized = now;
    }

    // ---- asking for the answer

    public string UserId
    {
        set
        {
            _userId = value;
            TryGetAuth();
        }
    }

    /// <summary>What was tapped on the screen.</summary>
    public string Code
    {
        set
        {
            _code = value;
            TryGetAuth();
        }
    }

    /// <summary>Only who is known and has a code can ask.</summary>
    public void TryGetAuth()
    {
        if (IsSet && _userId != "" && _code != "" && Prefs.Get(CheckUrl, "") != "") StartRoutine(CheckAuthByHttp());
    }

    public string GetUrl()
    {
        var query = new[] { ("appId", appId), ("id", _userId), ("code", _code) }.Where(static part => part.Item2 != "").Select(static part => $"{part.Item1}={Uri.EscapeDataString(part.Item2)}");
        return $"{Prefs.Get(CheckUrl, "")}?{string.Join('&', query)}";
    }

    IEnumerator CheckAuthByHttp()
    {
        var request = new WebRequest(GetUrl()) { MostBytes = 1024 };
        yield return request;
        if (!request.Succeeded) yield break;
        var accepted = CheckAuthor(request.Text);
        if (accepted) FileUtil.SafeWriteAllText(LocalFile, request.Text);
        ChangeAuthorized(accepted);
    }
}

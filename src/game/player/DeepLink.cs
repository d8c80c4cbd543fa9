namespace Brisklume;

/// <summary>
/// Takes the links that open the game. They lead to support pages, hold the key to a reward, or tell on which notice the player has
/// clicked. Any web page can hold one, so they may do no more than that.
/// </summary>
public sealed class DeepLink : Component
{
    /// <summary>No link that the game or its makers write comes near it.</summary>
    const int Longest = 1000;

    static DeepLink? _instance;

    /// <summary>Links wait until the player has come to the map.</summary>
    bool _active;
    string _url = "", _awardsKey = "";
    bool _requestingAwards;

    /// <summary>By its name the platform finds it.</summary>
    public static DeepLink Instance => _instance.Alive() ?? new SceneObject(nameof(DeepLink)).Add<DeepLink>();

    /// <summary>How the game server has answered a key: 0 with rewards, -1 when it hasn't.</summary>
    public int AwardsStatus { get; private set; } = -1;
    public List<SystemAwardItem>? Awards { get; private set; }

    protected override void OnCreate()
    {
        _instance = this;
        Object.Keep();
    }

    public void OpenURL(string url)
    {
        if (url.Length > Longest) return;
        if (HostOf(url) == Reminder.Host)
        {
            // It opens nothing that would have to wait for the map.
            NotificationManager.TellOfClick(Parameter(url, "id"));
            return;
        }
        _url = url;
        Open();
    }

    /// <summary>The map is reached: a link that came earlier may open now.</summary>
    public void Activate()
    {
        if (_active) return;
        _active = true;
        Open();
    }

    void Open()
    {
        if (!_active || _url == "") return;
        var url = _url;
        _url = "";
        switch (HostOf(url))
        {
            case "helpshift" when Parameter(url, "faqid") is { Length: > 0 } article: VuzHelpshift.ShowSingleFAQ(article); break;
            case "helpshift" when Parameter(url, "sectionid") is { Length: > 0 } section: VuzHelpshift.ShowFAQSection(section); break;
            case "award": _awardsKey = Parameter(url, "key"); break;
        }
    }

    /// <summary>Between "://" and the next "/"; a link without either has none.</summary>
    static string HostOf(string url)
    {
        const string begin = "://";
        var at = url.IndexOf(begin, StringComparison.Ordinal);
        if (at < 0) return "";
        at += begin.Length;
        return url.IndexOf('/', at) is var end and >= 0 ? url[at..end] : "";
    }

    static string Parameter(string url, string name)
    {
        foreach (var mark in "?&")
        {
            var key = $"{mark}{name}=";
            var at = url.IndexOf(key, StringComparison.Ordinal);
            if (at < 0) continue;
            at += key.Length;
            return url[at..(url.IndexOf('&', at) is var end and >= 0 ? end : url.Length)].Trim();
        }
        return "";
    }

    /// <summary>Hands the server's answer over, once. Without one it asks, and gives false.</summary>
    public bool TryGetAwards(out int status, out List<SystemAwardItem>? awards)
    {
        (status, awards) = (AwardsStatus, Awards);
        if (status == -1)
        {
            TryRequestAwards();
            return false;
        }
        (AwardsStatus, Awards) = (-1, null);
        return true;
    }

    /// <summary>A key that could not be exchanged stays for the next try.</summary>
    public bool TryRequestAwards()
    {
        if (_requestingAwards || _awardsKey == "" || GameServerHelper.Instance.Alive() is not { } server) return false;
        _requestingAwards = true;
        server.GetDeepLinkAward(_awardsKey, (status, awards) =>
        {
            _requestingAwards = false;
            if (status != -1) (AwardsStatus, Awards, _awardsKey) = (status, awards, "");
        });
        return true;
    }
}

using WqKit;

namespace Brisklume;

/// <summary>A letter, and what lies in it.</summary>
public sealed class MailData
{
    /// <summary>From the game's own table, from its makers, or from a neighbour who wants to be a friend, sends a life or asks for one.</summary>
    public enum EMailType { LocalMail = -1, WqMail, FriendRequest, ReceiveLive, AskForLive }

    string _title = "", _content = "";

    public string ID { get; private init; } = "";
    public EMailType mailType { get; private init; }
    public string FromUid { get; private init; } = "";
    public string FromFbId { get; private init; } = "";
    public string FromName { get; private init; } = "";
    public int AvatarId { get; private init; }

    /// <summary>In UTC seconds: when it was written, and when it came.</summary>
    public long SendTime { get; private init; }
    public long receiveTime { get; private init; }

    /// <summary>The code of a reward; empty for none.</summary>
    public string Attachment { get; private init; } = "";

    /// <summary>Names of the game's own pictures, or addresses in the web.</summary>
    public IReadOnlyList<string> urlList { get; private init; } = [];

    /// <summary>The player hasn't looked at it yet.</summary>
    public bool IsNew { get; set; } = true;

    public bool IsLocalMail => mailType == EMailType.LocalMail;

    /// <summary>It is read on paper, not only in the list.</summary>
    public bool HaveContent => mailType is EMailType.LocalMail or EMailType.WqMail;

    static long Now => TimeUtil.GetUTCTimestamp(true);

    // ---- where letters come from

    public static MailData? CreateMailFromConfig(string id)
    {
        if (LocalMailsConfig.Current.GetLocalMailData(id) is not { } row) return null;
        var keys = row.Content.Split('|');
        return new()
        {
            ID = id, mailType = EMailType.LocalMail, _title = keys[0], _content = keys.Length > 1 ? keys[1] : keys[0],
            Attachment = row.Attachment, urlList = row.Photo, SendTime = Now, receiveTime = Now,
        };
    }

    static int _testID;

    /// <summary>For the makers. A text that is no key is shown as it is.</summary>
    public static MailData CreateMailForCheat(string text) => new()
    {
        ID = $"CheatMail_{++_testID}", mailType = EMailType.LocalMail, _title = "[CheatMail] " + text, _content = text.Replace("\\n", "\n"), SendTime = Now, receiveTime = Now,
    };

    public static MailData CreateMailFromServer(WqJSONObject json)
    {
        var (title, content) = Divide(json.GetString("newContent", ""));
        return new()
        {
            ID = json.GetString("id", ""), mailType = (EMailType)json.GetInt("type", 0), FromUid = json.GetString("fromUid", ""), FromFbId = json.GetString("fromfbId", ""),
            FromName = json.GetString("name", ""), AvatarId = json.GetInt("avatarId", 0), SendTime = json.GetLong("sendTime", 0), receiveTime = Now,
            Attachment = json.GetString("attachment", ""), urlList = json.Texts("urlList"),
            _title = GameConfig.FormateString(title), _content = GameConfig.FormateString(content),
        };
    }

    /// <summary>"Title|Dear player||Text||Greeting": each part may end with a line feed that is not meant.</summary>
    static (string Title, string Content) Divide(string text)
    {
        var parts = text.Replace("|||", "#||").Split("||");
        var first = parts[0].Split(parts[0].Contains('#') ? '#' : '|');
        parts[0] = first.Length > 1 ? first[1] : first[0];
        return (first.Length > 1 ? first[0] : "", string.Join('|', parts.Select(static part => part.EndsWith('\n') ? part[..^1] : part)));
    }

    public static MailData CreateMailFromJson(WqJSONObject json) => new()
    {
        ID = json.GetString("id", ""), mailType = (EMailType)json.GetInt("type", 0), FromUid = json.GetString("fromUid", ""), FromFbId = json.GetString("fromfbId", ""),
        FromName = json.GetString("name", ""), AvatarId = json.GetInt("avatarId", 0), SendTime = json.GetLong("sendTime", 0), receiveTime = json.GetLong("receiveTime", 0),
        Attachment = json.GetString("attachment", ""), urlList = json.Texts("urlList"),
        _title = json.GetString("title", ""), _content = json.GetString("content", ""), IsNew = json.GetBool("isNew", true),
    };

    public WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("id", ID);
        json.Add("fromUid", FromUid);
        json.Add("fromfbId", FromFbId);
        json.Add("name", FromName);
        json.Add("sendTime", SendTime);
        json.Add("type", (int)mailType);
        json.Add("title", _title);
        json.Add("content", _content);
        json.Add("attachment", Attachment);
        json.Add("avatarId", AvatarId);
        json.Add("isNew", IsNew);
        json.Add("urlList", SaveWriter.List(urlList));
        json.Add("receiveTime", receiveTime);
        return json;
    }

    // ---- as the player reads it

    public string title => mailType switch
    {
        EMailType.LocalMail => Text(_title),
        EMailType.FriendRequest => Text("Letter.FriendRequest"),
        EMailType.ReceiveLive => Text("Letter.GiveLife"),
        EMailType.AskForLive => Text("Letter.AskforLife"),
        _ => _title,
    };

    /// <summary>Greeting, text and signature, with a line between them; or only the text.</summary>
    public string content => IsLocalMail ? LangConfig.Current.GetLangByKey(_content) : _content;

    string Text(string key) => LangConfig.Current.GetLangByKey(key).Replace("{0}", SenderName);

    /// <summary>Languages without gaps between words would break a line in the middle of a name.</summary>
    string SenderName => SwearWordsConfig.Current.SwearWordsFilter(LangConfig.Current.CurLangCode is "cn" or "zh" or "ja" ? FromName.Replace(' ', '\u00a0') : FromName);

    public SystemAwardItem? systemAwardItem
    {
        get
        {
            if (mailType == EMailType.ReceiveLive) return new(SysteItemType.Energy, null, 1) { trackSource = TrackGotSource.MailSend };
            if (!HaveContent || Attachment == "") return null;
            try { return GameManager.Instance!.User!.Unwrap([new(Attachment, IsLocalMail ? TrackGotSource.MailLocal : TrackGotSource.MailWq)])[0]; }
            catch (Exception e) when (e is FormatException or ArgumentException || ConfigTable.IsOfWrongKind(e))
            {
                Log.Error($"What lies in the letter {ID} can't be read", e);
                return null;
            }
        }
    }
}

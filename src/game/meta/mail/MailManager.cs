using WqKit;
using static Brisklume.MailData;

namespace Brisklume;

/// <summary>All letters of the player, the newest first. Open boxes follow what happens here.</summary>
public sealed class MailManager
{
    /// <summary>Raised when letters came or went, when the box is opened, and with the ids of those that were accepted.</summary>
    public const string MailUpdateEvent = "MailUpdateEvent", MailBoxOpenEvent = "MailBoxOpenEvent", MAIL_ACCEPT_EVENT = "MAIL_ACCEPT_EVENT";

    [RowOf("TaskConfig")] const string UnlockingTask = "T_EntranceGreetVisitor";

    readonly List<MailData> _mails = [];

    /// <summary>Letters of the server that the player has seen. They aren't saved, but come again.</summary>
    readonly HashSet<string> _hasReadMailIds = [];

    /// <summary>Letters that were answered in this run: a list that was on its way meanwhile may still name them.</summary>
    readonly HashSet<(string Id, long SendTime)> _answered = [];

    long _lastServerMailTime, _lastOpenMailBoxTime;
    bool _questAll;
    MailData? _showMailData;
    double _shownAt;

    static MailManager? _current;

    static MailManager() => Runner.Resetting += static () => _current = null;

    public static MailManager current => _current ??= new();

    MailManager() => EventManager.RegisterEvent<string>(TaskInfo.FinishTaskEvent, OnTaskFinished);

    /// <summary>The version whose letter was dealt with last.</summary>
    public string? GameVersion { get; set; }

    public IReadOnlyList<MailData> MailDatas => _mails;
    public int MailCount => _mails.Count;

    static UserModel User => GameManager.Instance!.User!;
    static MailBoxUI? Box => MailBoxUI.current.Alive();

    public bool MailBoxIsShow => Box != null;
    public bool MailPaperIsShow => MailLetterPaper.current.Alive() != null;

    public MailData? GetMailData(string id) => _mails.FindLast(mail => mail.ID == id);

    public bool IsUnLock() => User.GetTaskInfo(UnlockingTask).Status == TaskStatus.Finish;

    /// <summary>Whether the day has turned since the player looked into the letter box.</summary>
    public bool IsNewDay() => TimeManager.Instance!.IsCrossDayLocal(_lastOpenMailBoxTime, false);

    // ---- coming and going

    /// <summary>The game writes one of its own letters.</summary>
    public MailData? AddLocalMail(string id)
    {
        var mail = CreateMailFromConfig(id);
        if (mail != null) AddMails([mail]);
        return mail;
    }

    /// <summary>For the makers: one of the game's own letters, or one that says what was written.</summary>
    public void CheatMail(string text)
    {
        if (AddLocalMail(text) == null) AddMails([MailData.CreateMailForCheat(text)]);
    }

    void OnTaskFinished(string task)
    {
        foreach (var id in TaskConfig.Current.GetItem(task)?.localMailWhenFinish ?? []) AddLocalMail(id);
    }

    void AddMails(IReadOnlyList<MailData> mails)
    {
        if (mails.Count == 0) return;
        foreach (var mail in mails)
        {
            var place = _mails.FindIndex(other => other.SendTime < mail.SendTime);
            _mails.Insert(place < 0 ? _mails.Count : place, mail);
            if (mail.IsNew) Tracker.Track("receivedMail", mail.mailType, mail.ID, mail.Attachment);
            if (!mail.IsLocalMail) _lastServerMailTime = Math.Max(_lastServerMailTime, mail.SendTime);
        }
        OnChanged();
    }

    void RemoveMails(Predicate<MailData> gone, Action<MailData>? tell = null)
    {
        if (tell != null) _mails.FindAll(gone).ForEach(tell);
        if (_mails.RemoveAll(gone) > 0) OnChanged();
    }

    void OnChanged()
    {
        Box?.Refresh();
        EventManager.ExecuteEvent(MailUpdateEvent);
    }

    public void DelFriendsMail(string uid) => RemoveMails(mail => mail.FromUid == uid);
    public void ClearServerMails() => RemoveMails(static mail => !mail.IsLocalMail);

    public void Clear()
    {
        _lastOpenMailBoxTime = 0;
        _hasReadMailIds.Clear();
        _answered.Clear();
        _mails.Clear();
        OnChanged();
    }

    // ---- the server's letters

    /// <summary>Asks for new letters, or for all of them.</summary>
    public void RequestMailList(bool questAll)
    {
        _questAll = questAll;
        GameServerHelper.Instance.Alive()?.GetMailList(questAll ? -1 : _lastServerMailTime);
    }

    /// <summary>The server's answer to that. It doesn't know yet what was answered while it could not be reached.</summary>
    public void RequestCallBack(int code, GameServerRequestItem item, WqJSONObject? answer)
    {
        var answered = GameServerHelper.Instance!.GetWaitingMailReplies();
        var mails = ReadAll(answer?.Get("mailList"), CreateMailFromServer);
        if (_questAll) RemoveMails(mail => !mail.IsLocalMail && !mails.Exists(other => other.ID == mail.ID), static mail => Tracker.Track("pastMail", mail.mailType, mail.ID));
        mails.RemoveAll(mail => answered.Contains(mail.ID) || _answered.Contains((mail.ID, mail.SendTime)) || GetMailData(mail.ID) != null);
        foreach (var mail in mails) mail.IsNew = !_hasReadMailIds.Contains(mail.ID);
        AddMails(mails);
        UpdateHasMailIDList();
    }

    /// <summary>One that can't be read costs only itself, and one that is listed twice is one letter. The game's own may come again, and count each time.</summary>
    static List<MailData> ReadAll(WqJSONObject? list, Func<WqJSONObject, MailData> read)
    {
        var mails = new List<MailData>();
        foreach (var json in list?.list ?? [])
            try
            {
                if (json is { isDict: true }) mails.Add(read(json));
            }
            catch (Exception e) when (ConfigTable.IsOfWrongKind(e)) { Log.Error("A letter can't be read", e); }
        return [.. mails.DistinctBy(static mail => (mail.ID, mail.IsLocalMail ? mail.SendTime : 0))];
    }

    public void UpdateHasMailIDList()
    {
        _hasReadMailIds.Clear();
        _hasReadMailIds.UnionWith(_mails.Where(static mail => !mail.IsNew && !mail.IsLocalMail).Select(static mail => mail.ID));
    }

    // ---- answering

    /// <summary>A letter is opened; what neighbours send is taken at once.</summary>
    public void Accept(string id)
    {
        if (GetMailData(id) is not { } mail) return;
        mail.IsNew = false;
        UpdateHasMailIDList();
        if (User.EnergyStatus.IsFull && mail.systemAwardItem is { type: SysteItemType.Energy }) TellLivesAreFull();
        else if (mail.HaveContent) ShowMailLetterPaper(mail);
        else Claim(mail);
    }

    static void TellLivesAreFull() => 
        PopupPanelManager.Current!.ShowAlert(PopupPanelType.Alert_EnergyFull, new() { content = LangConfig.Current.GetLangByKey("common.liveIsFull") }, AlertType.Close);

    public void Claim(MailData mail) => Answer(accept: true, [mail]);

    public void Refuse(string id)
    {
        if (GetMailData(id) is { } mail) Answer(accept: false, [mail]);
    }

    void Answer(bool accept, List<MailData> mails)
    {
        // A second click finds nothing any more.
        mails.RemoveAll(mail => !_mails.Contains(mail));
        if (mails.Count == 0) return;
        foreach (var mail in mails) Tracker.Track("handleMail", mail.mailType, mail.ID, accept, mail == _showMailData ? (int)(Clock.UnscaledTime - _shownAt) : 0);
        _answered.UnionWith(mails.Select(static mail => (mail.ID, mail.SendTime)));
        List<string> ids = mails.ConvertAll(static mail => mail.ID);
        var ofServer = mails.Where(static mail => !mail.IsLocalMail).Select(static mail => mail.ID).ToList();
        if (ofServer.Count > 0) GameServerHelper.Instance.Alive()?.ReplyMail(accept, ofServer);
        if (accept)
        {
            User.GetAward(mails.Select(static mail => mail.systemAwardItem).OfType<SystemAwardItem>());
            if (mails.Exists(static mail => mail.mailType == EMailType.FriendRequest)) GameServerHelper.Instance.Alive()?.GetFriendListDelay(1);
        }
        RemoveMails(mails.Contains);
        GameManager.Instance!.MarkUserDataSyncIsDirty();
        if (accept) EventManager.ExecuteEvent(MAIL_ACCEPT_EVENT, ids);
        if (_mails.Count == 0) HideMailBoxUI();
    }

    /// <summary>Lives that the player still has room for.</summary>
    static int FreeLives => User.EnergyStatus.UnLimitEnergyRemainTime >= 1 ? 0 : CommonConfig.energyMax - User.EnergyStatus.Energy;

    /// <summary>What a tab of the box can take at once: lives as far as there is room, and neighbours who ask for some.</summary>
    public List<MailData> GetAcceptAll(MailBoxUI.TabType tab)
    {
        var room = tab is MailBoxUI.TabType.All or MailBoxUI.TabType.Gift ? FreeLives : 0;
        return [.. _mails.Where(mail => mail.mailType switch
        {
            EMailType.ReceiveLive => room-- > 0,
            EMailType.AskForLive => tab is MailBoxUI.TabType.All or MailBoxUI.TabType.GiftRequest,
            _ => false,
        })];
    }

    public void AcceptAll(MailBoxUI.TabType tab)
    {
        if (tab is MailBoxUI.TabType.All or MailBoxUI.TabType.Gift && FreeLives < _mails.Count(static mail => mail.mailType == EMailType.ReceiveLive)) TellLivesAreFull();
        Answer(accept: true, GetAcceptAll(tab));
    }

    public List<MailData> GetMailListByType(MailBoxUI.TabType tab) => _mails.FindAll(mail => tab switch
    {
        MailBoxUI.TabType.All => true,
        MailBoxUI.TabType.Gift => mail.mailType == EMailType.ReceiveLive,
        MailBoxUI.TabType.GiftRequest => mail.mailType == EMailType.AskForLive,
        MailBoxUI.TabType.FriendRequest => mail.mailType == EMailType.FriendRequest,
        _ => mail.HaveContent,
    });

    // ---- boxes

    public void ShowMailBoxUI()
    {
        if (!MailBoxIsShow) PopupPanelManager.Current!.ShowMailBox();
    }

    public void HideMailBoxUI()
    {
        if (Box is { } box) PopupPanelManager.Current!.HideMailBox(box, PopupPanelCloseType.Close);
    }

    internal void OnMailBoxUIShow()
    {
        _lastOpenMailBoxTime = TimeUtil.GetUTCTimestamp(true);
        Tracker.Track("clickMail");
        EventManager.ExecuteEvent(MailBoxOpenEvent);
    }

    public void ShowMailLetterPaper(MailData? mail)
    {
        if (mail == null)
        {
            WqDebug.LogError("邮件为空打不开");
            return;
        }
        (_showMailData, _shownAt) = (mail, Clock.UnscaledTime);
        if (MailLetterPaper.current.Alive() is { } paper) paper.Init(mail);
        else PopupPanelManager.Current!.ShowMailLetterPaper();
    }

    internal void OnMailPaperShowFinish(MailLetterPaper paper) => paper.Init(_showMailData!);

    // ---- a new version of the game

    /// <summary>Whether its letter is due. Versions from before the player had a letter box send none.</summary>
    public bool CheckVersionUpdate()
    {
        if (!IsUnLock() || User.VersionRewardsList.Contains(CommonConfig.GameVersion)) GameVersion = CommonConfig.GameVersion;
        return GameVersion != CommonConfig.GameVersion && !MailPaperIsShow;
    }

    // ---- in the save

    public WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("mailList", SaveWriter.List(_mails.Where(static mail => mail.IsLocalMail).Select(static mail => mail.SerializeToJson())));
        json.Add("mailGameUpdate", GameVersion);
        json.Add("lastOpenMailBoxTime", _lastOpenMailBoxTime);
        json.Add("hasReadMailIds", SaveWriter.List(_hasReadMailIds));
        return json;
    }

    public void DeserializeFromJson(WqJSONObject json)
    {
        _mails.Clear();
        GameVersion = json.Get("mailGameUpdate") is { isNull: false } version ? version.s : null;
        AddMails(ReadAll(json.Get("mailList"), CreateMailFromJson));
        _lastOpenMailBoxTime = TimeUtil.GetFixUTCTimestamp(json.GetLong("lastOpenMailBoxTime", 0), true);
        _hasReadMailIds.Clear();
        _hasReadMailIds.UnionWith(json.Texts("hasReadMailIds"));
    }
}

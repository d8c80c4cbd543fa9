namespace Brisklume;

/// <summary>The letter box: all letters, or those of one kind.</summary>
public sealed class MailBoxUI : PopupPanel
{
    public enum TabType { All, Gift, GiftRequest, FriendRequest, Other }

    /// <summary>What is left free around the list: at its sides, for the tabs above it, and for a button below.</summary>
    const float Side = 46, ForTabs = 178, ForButton = 160;

    public EndlessGrid grid;
    public Button AcceptAllButton;
    public SceneObject nobody;
    public UITextLanguage nobodyText;

    /// <summary>In the order of <see cref="TabType"/>; all but the first have a mark for what is new.</summary>
    public Toggle[] tabs = [];
    public SceneObject[] tips = [];

    List<MailData> _mails = [];

    public static MailBoxUI? current { get; private set; }

    public TabType CurrentTab { get; private set; }

    static MailManager Mails => MailManager.current;

    protected override void OnCreate()
    {
        base.OnCreate();
        current = this;
        grid.Show = (row, index) => row.Get<MailItemInfo>()!.Init(_mails[index]);
        foreach (var (i, tab) in tabs.Index())
            tab.Changed += on =>
            {
                if (on) OnTabClick((TabType)i);
            };
    }

    protected override void OnStart() => tabs[0].Set(true, tell: false);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (ReferenceEquals(current, this)) current = null;
    }

    public override bool CanEscape() => EscapeBy(OnClose);

    protected override void OnShowEffectStart()
    {
        Mails.OnMailBoxUIShow();
        Refresh();
        base.OnShowEffectStart();
    }

    void OnTabClick(TabType tab)
    {
        if (tab == CurrentTab) return;
        SoundManager.ToggleButtonOn();
        CurrentTab = tab;
        grid.scroll.Position = default;
        Refresh();
        // Whoever looks at one kind has seen them; the mark goes with the next change.
        foreach (var mail in _mails) mail.IsNew = false;
        Mails.UpdateHasMailIDList();
        UpdateTabTips();
    }

    public void Refresh()
    {
        _mails = Mails.GetMailListByType(CurrentTab);
        grid.SetCount(_mails.Count);
        nobody.SetActive(_mails.Count == 0);
        nobodyText.langKeyTail = $"{CurrentTab}";
        // It takes only what neighbours send.
        AcceptAllButton.Object.SetActive(Mails.MailDatas.Any(static mail => !mail.HaveContent));
        grid.scroll.Object.Rect!.Fill(Side, AcceptAllButton.Object.ActiveSelf ? ForButton : Side, Side, ForTabs);
        AcceptAllButton.Interactable = Mails.GetAcceptAll(CurrentTab).Count > 0;
        UpdateTabTips();
    }

    void UpdateTabTips()
    {
        foreach (var (i, tip) in tips.Index()) tip.SetActive(Mails.GetMailListByType((TabType)i + 1).Exists(static mail => mail.IsNew));
    }

    /// <summary>Brings a letter to the top.</summary>
    public void ScrollToItem(string id)
    {
        var place = _mails.FindLastIndex(mail => mail.ID == id);
        if (place >= 0 && _mails.Count > 1) grid.scroll.Position = new(0, 1 - (float)place / (_mails.Count - 1));
    }

    public void AcceptAll() => Mails.AcceptAll(CurrentTab);
    public void OnClose() => Mails.HideMailBoxUI();
}

/*
 * Lists the friends who fit the action in SendMessageInfo, and passes the chosen ones to the user
 * model. The list _lines is the shared state: the grid draws from it by index, items flip their
 * line through OnItemClick, and ShowSelection derives the buttons from it. News about friends or
 * gifts rebuilds it while the box is open. A request shows ConnectingServerCanvas and closes the
 * box at once; the static callbacks hide the canvas later without needing the box.
 */
using WqKit;

namespace Brisklume;

/// <summary>Lets the player choose friends who are sent lives, or asked for some.</summary>
public sealed class SendMessageBox : PopupPanel
{
    /// <summary>For the makers: so many lines without a friend.</summary>
    public int testCount;

    [Authored] EndlessGrid _grid;
    [Authored] UITextLanguage _title, _whyNobody;
    [Authored] Button _sendButton, _askButton, _selectAll;
    [Authored] SceneObject _allSelected, _noFriends;

    readonly List<SendMessageItem.Info> _lines = [];
    /// <summary>
    /// With action None neither button is shown; this holds until the box is opened with an info of
    /// its own.
    /// </summary>
    SendMessageInfo _info = new(FriendActionType.None, "", null, null, null);

    static UserModel User => GameManager.Instance!.User!;

    protected override void OnCreate()
    {
        base.OnCreate();
        // Looks lines up by index when the grid asks, so _lines and the grid's count have to
        // change together.
        _grid.Show = (view, index) => view.Get<SendMessageItem>()!.Show(this, _lines[index]);
        EventManager.RegisterEvent<UserModel>(UserModel.FRIEND_LIST_CHANGE_EVENT, OnFriendsChanged);
        EventManager.RegisterEvent<UserModel>(UserModel.UpdateGiftSendEvent, OnFriendsChanged);
        EventManager.RegisterEvent<UserModel>(UserModel.UpdateGiftAskedEvent, OnFriendsChanged);
        ModelBinder.BindProp(nameof(ModelPropKey.FacebookLoginLogout), OnLoginChanged);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // Each registration in OnCreate needs its counterpart here, or events would still reach a
        // destroyed box.
        EventManager.UnregisterEvent<UserModel>(UserModel.FRIEND_LIST_CHANGE_EVENT, OnFriendsChanged);
        EventManager.UnregisterEvent<UserModel>(UserModel.UpdateGiftSendEvent, OnFriendsChanged);
        EventManager.UnregisterEvent<UserModel>(UserModel.UpdateGiftAskedEvent, OnFriendsChanged);
        ModelBinder.UnbindProp(nameof(ModelPropKey.FacebookLoginLogout), OnLoginChanged);
    }

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        // Opened without data, the box keeps the info it had before.
        _info = popupPanelAnimInfo?.data as SendMessageInfo ?? _info;
        _title.langKeyTail = _info.actionType == FriendActionType.Send ? "send" : "ask";
        ListFriends();
    }

    void OnFriendsChanged(UserModel user)
    {
        // Other users' changes don't matter here, and a box on its way out isn't rebuilt.
        if (user.CurrUser && !IsHiding) ListFriends();
    }

    void OnLoginChanged(object? value) => ConnectingServerCanvas.instance?.Hide();

    /// <summary>Those with whom it can be done, all chosen but for whom the player has left out.</summary>
    void ListFriends()
    {
        // Must be read before Clear, since the choice is kept only in the lines. If B was left out
        // of A and B, and the new list is A, B and C, then A and C are selected.
        var leftOut = _lines.Where(line => !line.selected).Select(line => line.friendModel.Id).ToHashSet();
        _lines.Clear();
        foreach (var friend in User.GetFriendsByType(_info.actionType, FriendType.All)) _lines.Add(new(friend) { selected = !leftOut.Contains(friend.Id) });
        for (var i = 0; i < testCount; i++) _lines.Add(new(new FriendModel(User)));
        // Comes after the lines are filled, because drawing a view reads _lines.
        _grid.SetCount(_lines.Count);
        _noFriends.SetActive(_lines.Count == 0);
        // Three reasons for an empty list: visiting isn't unlocked yet, there are friends but none
        // fits the action now, or there are no friends.
        _whyNobody.langKey = "neighbours." + (!User.IsActive(GameConfig.VISITING_UNLOCK_TASK) ? "before" : User.sortedFriend.Count > 0 ? "written" : "nobody");
        _whyNobody.Refresh();
        _selectAll.Object.SetActive(_lines.Count > 0);
        _sendButton.Object.SetActive(_lines.Count > 0 && _info.actionType == FriendActionType.Send);
        _askButton.Object.SetActive(_lines.Count > 0 && _info.actionType == FriendActionType.Ask);
        ShowSelection();
    }

    // ---- choosing

    internal void OnItemClick(SendMessageItem.Info line)
    {
        line.selected = !line.selected;
        ShowSelection();
    }

    public void OnSelectAllClick()
    {
        // Clears only when all are selected: 2 of 3 become 3, and 3 of 3 become none.
        var all = !_lines.TrueForAll(line => line.selected);
        foreach (var line in _lines) line.selected = all;
        // A single click redraws its own mark in SendMessageItem; here many lines change, so the
        // grid must redraw them.
        _grid.Refresh();
        ShowSelection();
    }

    void ShowSelection()
    {
        // On an empty list TrueForAll is true and Exists false, so the mark for all is on while
        // both buttons are locked.
        _allSelected.SetActive(_lines.TrueForAll(line => line.selected));
        _sendButton.Interactable = _askButton.Interactable = _lines.Exists(line => line.selected);
    }

    // ---- writing to them

    public void OnSendClick()
    {
        if (IsHiding || !NetworkStatus.IsConnectivityWithFailedNotice) return;
        // Shown before the request, so that an answer that comes at once still finds it to hide.
        ConnectingServerCanvas.instance?.Show();
        var source = _info.actionType == FriendActionType.Ask ? SocialTrackSource.AskGiftPanel : SocialTrackSource.SendGiftPanel;
        User.SendGift(ChosenFriends, SysteItemType.Energy, 0, source, OnAnswered);
        Close(PopupPanelCloseType.OK);
    }

    public void OnAskClick()
    {
        if (IsHiding || !NetworkStatus.IsConnectivityWithFailedNotice) return;
        ConnectingServerCanvas.instance?.Show();
        // The canvas is hidden whatever the answer, but the toast appears only on success.
        User.AskGift(ChosenFriends, SysteItemType.Energy, 0, SocialTrackSource.AskGiftPanel, static asked =>
        {
            OnAnswered(asked);
            if (asked) PromptInfo.Current?.ShowPrompt(LangConfig.Current.GetLangByKey("AddFriendSendedToast"), 1.5f);
        });
        Close(PopupPanelCloseType.OK);
    }

    /// <summary>
    /// Lines whose friend has no id are dropped, even when selected.
    /// </summary>
    List<string> ChosenFriends => [.. _lines.Where(line => line.selected && line.friendModel.Id != "").Select(line => line.friendModel.Id)];

    static void OnAnswered(bool succeeded) => ConnectingServerCanvas.instance?.Hide();

    public void OnClose() => Close(PopupPanelCloseType.Close);

    void Close(PopupPanelCloseType type)
    {
        if (IsHiding || PopupPanelManager.Current is not { } boxes) return;
        // The energy box returns after sending as well as after a plain close, with the info it
        // had handed over.
        if (_info.backType == typeof(EnergyBox) && _info.data is EnergyBoxInfo energy) boxes.ShowEnergyBox(energy, PopupPanelWayType.Recover);
        boxes.HideSendMessageBox(this, _info, type);
    }

    public override bool CanEscape() => EscapeBy(OnClose);
}

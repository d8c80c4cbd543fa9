/*
 * Draws one friend in a view that the grid uses again for others as it scrolls. Show therefore
 * moves the event subscription from the former friend to the new one and sets every part anew. The
 * state of the gift lives in the FriendModel, not here, and UpdateGift only copies it to the
 * buttons. Sending, visiting and deleting act on the friend shown at the time of the click.
 */
using System.Globalization;

namespace Brisklume;

/// <summary>A neighbour: who it is, and what can be done together.</summary>
public sealed class MapUISocialItem : Component
{
    [Authored] HeadIcon _head;
    [Authored] Text _name;
    [Authored] UITextLanguage _level;
    [Authored] SceneObject _deleteButton, _sentMark;
    [Authored] Button _sendButton;

    MapUISocial _panel;
    FriendModel? _friend;

    static UserModel User => GameManager.Instance!.User!;

    /// <summary>
    /// The friend outlives the view and would go on calling it.
    /// </summary>
    protected override void OnDestroy() => _friend?.waitingServerOverEvent -= UpdateGift;

    public void Show(MapUISocial panel, FriendModel friend)
    {
        // Without this a friend who has scrolled away would still call UpdateGift here, and
        // showing the same friend twice would subscribe twice.
        _friend?.waitingServerOverEvent -= UpdateGift;
        (_panel, _friend) = (panel, friend);
        friend.waitingServerOverEvent += UpdateGift;
        _head.SetFaceBookId(friend.FbId, friend.AvatarId);
        _name.Content = friend.AutomaticName;
        _level.arg = friend.MaxLevel.ToString(CultureInfo.InvariantCulture);
        _deleteButton.SetActive(!friend.IsFbFriend);
        UpdateGift();
    }

    void UpdateGift()
    {
        // The mark and the button exclude each other. While an answer is awaited, the button stays
        // visible but can't be pressed.
        _sentMark.SetActive(_friend!.GiftSended);
        _sendButton.Object.SetActive(!_friend.GiftSended);
        _sendButton.Interactable = !_friend.WaitingServer;
    }

    public void OnSendClick()
    {
        // A second click while waiting ends here, before the connection is even asked about.
        if (_friend!.WaitingServer || !NetworkStatus.IsConnectivityWithFailedNotice) return;
        // Set before the request goes out, so that the button is already locked if the answer
        // comes at once.
        _friend.WaitingServer = true;
        UpdateGift();
        User.SendGift(_friend, SysteItemType.Energy, 0, SocialTrackSource.SocialPanel);
    }

    public void OnVisitClick() => VuzEnvController.current.Alive()?.StartVisit(_friend!.Id);

    /// <summary>Nobody stops being a neighbour by a slip of the mouse.</summary>
    public void OnDeleteClick()
    {
        // Held in a local, because the view may show another friend by the time the player
        // confirms.
        var friend = _friend!;
        PopupPanelManager.Current?.ShowAlert(PopupPanelType.Default, new AlertInfo
        {
            content = LangConfig.Current.GetLangByKey("delete_nonfacebook_neighbor_confirm", friend.AutomaticName),
            escapeEvent = static () => { },
            onEnsure = () =>
            {
                GameServerHelper.Instance.Alive()?.DeleteFriend(friend);
                _panel.DeleteFriend(friend);
            },
        }, AlertType.YesAndNo);
    }
}

/*
 * Opens and closes the popups about the player's profile, energy, gifts and synchronisation. A
 * Show method usually hands an entry of Boxes, which pairs a panel type with a path, to the shared
 * Show together with the popup's data, and the matching Hide method passes the open panel back
 * with the same entry. The box for sending messages builds its animation info itself, because what
 * is tracked depends on the message.
 */
namespace Brisklume;

public sealed partial class PopupPanelManager
{
    static partial class Boxes
    {
        /// <summary>
        /// The type is only Default, so the methods that show and hide this box put SendMessageBox
        /// into trackV1 themselves.
        /// </summary>
        public static readonly Box SendMessageBox = new(PopupPanelType.Default, "Popup/SendAndAskLifeBox");
        public static readonly Box EnergyBox = new(PopupPanelType.EnergyBox, "Popup/EnergyBox");
        public static readonly Box ChooseAvatarBox = new(PopupPanelType.ChooseAvatarBox, "Popup/NonFacebookAvatar");
        public static readonly Box InputNameBox = new(PopupPanelType.InputNameBox, "Popup/InputNameBox");
        public static readonly Box UserSyncChooseBox = new(PopupPanelType.UserSyncChooseBox, "Popup/UserSyncChooseBox");
        public static readonly Box UserSyncConfirmBox = new(PopupPanelType.UserSyncConfirmBox, "Popup/UserSyncConfirmBox");
        public static readonly Box DeepLinkAwardErrorBox = new(PopupPanelType.DeepLinkAwardErrorBox, "Popup/DeepLinkAwardErrorBox");
        public static readonly Box AchievementsBox = new(PopupPanelType.Default, "Popup/AchievementsBox");
    }

    public void ShowChooseAvatarBox() => Show(Boxes.ChooseAvatarBox);
    public void HideChooseAvatarBox(PopupPanel box, PopupPanelCloseType close) => Hide(box, Boxes.ChooseAvatarBox, close);
    public void ShowAchievementsBox() => Show(Boxes.AchievementsBox);
    public void HideAchievementsBox(PopupPanel box) => Hide(box, Boxes.AchievementsBox);
    public void ShowDeepLinkAwardErrorBox(string messageId) => Show(Boxes.DeepLinkAwardErrorBox, messageId);
    public void HideDeepLinkAwardErrorBox(PopupPanel box) => Hide(box, Boxes.DeepLinkAwardErrorBox);
    public void ShowUserSyncChooseBox(UserSyncChooseBoxData data) => Show(Boxes.UserSyncChooseBox, data);
    public void HideUserSyncChooseBox(PopupPanel box) => Hide(box, Boxes.UserSyncChooseBox);
    /// <summary>
    /// The data is the choosing box itself, so that box has to exist before the confirmation is
    /// shown.
    /// </summary>
    public void ShowUserSyncConfirmBox(UserSyncChooseBox syncChooseBox) => Show(Boxes.UserSyncConfirmBox, syncChooseBox);
    public void HideUserSyncConfirmBox(PopupPanel box) => Hide(box, Boxes.UserSyncConfirmBox);
    public void HideInputNameBox(PopupPanel box) => Hide(box, Boxes.InputNameBox);

    public void ShowInputNameBox(string objectName, Action<PopupPanel>? onLoaded) => Show(Boxes.InputNameBox, objectName, onLoaded: onLoaded);

    // There is no social network to connect with.
    public void ShowFB1stLoginAwardBox() { }
    public void HideFB1stLoginAwardBox(PopupPanel box) { }
    public void ShowFacebookConnectedBox() { }
    public void HideFacebookConnectedBox(PopupPanel box) { }

    public void ShowEnergyBox(EnergyBoxInfo data, PopupPanelWayType way) => Show(Boxes.EnergyBox, data, way);

    public void HideEnergyBox(PopupPanel box, PopupPanelWayType way, PopupPanelCloseType close, string key) => Hide(box, Boxes.EnergyBox, close, way, key);

    public void ShowSendMessageBox(SendMessageInfo data)
    {
        var info = CreateDefaultPopupPanelAnimInfo(Boxes.SendMessageBox);
        // Only sending and asking are tracked under this box's name; for None and Accept, trackV1
        // stays as the default info has it.
        if (data.actionType is FriendActionType.Send or FriendActionType.Ask) info.trackV1 = PopupPanelType.SendMessageBox;
        (info.data, info.trackV4) = (data, data.type);
        ShowBox(info);
    }

    /// <summary>
    /// Takes the same data as the showing did, because the message type is tracked again and the
    /// data carries the handler for the exit.
    /// </summary>
    public void HideSendMessageBox(PopupPanel box, SendMessageInfo data, PopupPanelCloseType close)
    {
        var info = CreateDefaultPopupPanelAnimInfo(Boxes.SendMessageBox);
        (info.trackV1, info.trackV3, info.trackV4) = (PopupPanelType.SendMessageBox, close, data.type);
        // The handler's answer goes into the choice of the way out. A missing handler gives null,
        // which compares as false, just like a handler that declines.
        info.wayType = WayOut(box, () => data.exitEvent?.Invoke(data.data) == true);
        box.HidePopupPanel(info);
    }
}

namespace Brisklume;

public sealed partial class PopupPanelManager
{
    public void ShowChooseAvatarBox() => Show("ChooseAvatarBox");
    public void HideChooseAvatarBox(PopupPanel box, PopupPanelCloseType close) => Hide(box, "ChooseAvatarBox", close);
    public void ShowDeepLinkAwardErrorBox(string messageId) => Show("DeepLinkAwardErrorBox", messageId);
    public void HideDeepLinkAwardErrorBox(PopupPanel box) => Hide(box, "DeepLinkAwardErrorBox");
    public void ShowUserSyncChooseBox(object data) => Show("UserSyncChooseBox", data);
    public void HideUserSyncChooseBox(PopupPanel box) => Hide(box, "UserSyncChooseBox");
    public void ShowUserSyncConfirmBox(object syncChooseBox) => Show("UserSyncConfirmBox", syncChooseBox);
    public void HideUserSyncConfirmBox(PopupPanel box) => Hide(box, "UserSyncConfirmBox");
    public void HideInputNameBox(PopupPanel box) => Hide(box, "InputNameBox");

    public void ShowInputNameBox(string objectName, Action<PopupPanel>? onLoaded) => Show("InputNameBox", objectName, onLoaded: onLoaded);

    // There is no social network to connect with.
    public void ShowFB1stLoginAwardBox() { }
    public void HideFB1stLoginAwardBox(PopupPanel box) { }
    public void ShowFacebookConnectedBox() { }
    public void HideFacebookConnectedBox(PopupPanel box) { }

    public void ShowEnergyBox(EnergyBoxInfo data, PopupPanelWayType way) => Show("EnergyBox", data, way);

    public void HideEnergyBox(PopupPanel box, PopupPanelWayType way, PopupPanelCloseType close, string key) => Hide(box, "EnergyBox", close, way, key);

    public void ShowSendMessageBox(SendMessageInfo data)
    {
        var info = CreateDefaultPopupPanelAnimInfo("SendMessageBox");
        if (data.action is FriendActionType.Send or FriendActionType.Ask) info.trackV1 = PopupPanelType.SendMessageBox;
        (info.data, info.trackV4) = (data, data.type);
        ShowBox(info);
    }

    public void HideSendMessageBox(PopupPanel box, SendMessageInfo data, PopupPanelCloseType close)
    {
        var info = CreateDefaultPopupPanelAnimInfo("SendMessageBox");
        (info.trackV1, info.trackV3, info.trackV4) = (PopupPanelType.SendMessageBox, close, data.type);
        if (data.exitEvent?.Invoke(data.data) == true) info.wayType = PopupPanelWayType.Recover;
        box.HidePopupPanel(info);
    }
}

namespace Brisklume;

public sealed partial class PopupPanelManager
{
    public void ShowCheatBox() => Show("CheatPanel");
    public void HideCheatBox(PopupPanel box) => Hide(box, "CheatPanel");
    public void ShowQuitGameConfirmBox() => Show("GameQuitComfirmBox");
    public void HideQuitGameConfirmBox(PopupPanel box, PopupPanelCloseType close) => Hide(box, "GameQuitComfirmBox", close);
    public void ShowSettingBox() => Show("SettingBox");
    public void HideSettingBox(PopupPanel box, PopupPanelCloseType close) => Hide(box, "SettingBox", close);
    public void ShowNetworkDisconnectivityBox() => Show("NetworkDisconnectivityBox");
    public void HideNetworkDisconnectivityBox(PopupPanel box) => Hide(box, "NetworkDisconnectivityBox");
    public void ShowResourcesDownloadBox() => Show("ResourcesDownloadBox");
    public void HideResourcesDownloadBox(PopupPanel box) => Hide(box, "ResourcesDownloadBox");
    public void ShowAreaResourcesReadyBox() => Show("AreaResourcesReadyBox");
    public void HideAreaResourcesReadyBox(PopupPanel box) => Hide(box, "AreaResourcesReadyBox");
    public void ShowNotEnoughStorageBox() => Show("NotEnoughStorageBox");
    public void HideNotEnoughStorageBox(PopupPanel box) => Hide(box, "NotEnoughStorageBox");
    public void ShowLanguageSettingBox() => Show("LanguageSettingBox");
    public void HideLanguageSettingBox(PopupPanel box) => Hide(box, "LanguageSettingBox");
    public void ShowNotiPromptBox(NoticeBoxInfo info) => Show("NoticeBox", info);
    public void ShowLanguageSettingComfirmBox(string code) => Show("LanguageSettingComfirmBox", code);
    public void HideLanguageSettingComfirmBox(PopupPanel box) => Hide(box, "LanguageSettingComfirmBox");
    public void ShowConfirmBox(ConfirmBoxInfo info) => Show("ConfirmBox", info);
    public void HideConfirmBox(PopupPanel box) => Hide(box, "ConfirmBox");
    public void ShowObstaclesIntroducePanel(string video) => Show("ObstaclesIntroducePanel", video);
    public void HideObstaclesIntroducePanel(PopupPanel box) => Hide(box, "ObstaclesIntroducePanel");

    /// <summary>Shows a message with the buttons of a layout.</summary>
    public void ShowAlert(PopupPanelType type, AlertInfo data, AlertType layout) => ShowAlert(type, data, layout.ToString());

    public void ShowAlertOKItemAward() => ShowAlert(PopupPanelType.Alert_FeatureGiftTip,
        new AlertInfo { content = LangConfig.Current.GetLangByKey("Feature_Promotion_Newbie_Mail_Content") }, "OK_ItemAward");

    void ShowAlert(PopupPanelType type, AlertInfo data, string layout) =>
        ShowBox(new() { popupPanelType = nameof(Alert), url = "Popup/Alert_" + layout, trackV1 = type, data = data });

    public void HideAlert(PopupPanel box, PopupPanelType type, PopupPanelCloseType close) =>
        box.HidePopupPanel(new() { popupPanelType = nameof(Alert), trackV1 = type, trackV3 = close });

    public void HideNotiPromptBox(PopupPanel box, NoticeBoxInfo? data, PopupPanelCloseType close) =>
        Hide(box, "NoticeBox", close, data?.exitEvent?.Invoke(data.parameter) == true ? PopupPanelWayType.Recover : PopupPanelWayType.Normal);
}

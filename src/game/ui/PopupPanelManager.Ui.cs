/*
 * Pairs each box of the general interface with a method that opens it and one that closes it.
 * Opening goes through Show to ShowBox, which uses a cached box at once or queues its template for
 * loading. Closing acts on the box that is handed in, with the same entry of Boxes, so both
 * requests carry the same name and type. Alerts have no entry there: their requests are built by
 * hand, because type and template change from call to call.
 */
namespace Brisklume;

public sealed partial class PopupPanelManager
{
    static partial class Boxes
    {
        /// <summary>
        /// The field's own name becomes Box.Name through CallerMemberName, and ShowBox looks in the
        /// cache under that name. Renaming a field therefore changes the key, while type and
        /// template stay as written: this box is cached as NoticeBox, but tracked as Notifications
        /// and loaded from Popup/Notifications.
        /// </summary>
        public static readonly Box NoticeBox = new(PopupPanelType.Notifications, "Popup/Notifications");
        public static readonly Box CheatPanel = new(PopupPanelType.CheatPanel, "Popup/CheatPanel");
        public static readonly Box GameQuitComfirmBox = new(PopupPanelType.GameQuitComfirmBox, "Popup/GameQuitComfirmBox");
        public static readonly Box SettingBox = new(PopupPanelType.SettingBox, "Popup/SettingBox");
        public static readonly Box NetworkDisconnectivityBox = new(PopupPanelType.NetworkDisconnectivityBox, "Popup/NetworkDisconnectivityBox");
        public static readonly Box ResourcesDownloadBox = new(PopupPanelType.ResourcesDownloadBox, "Popup/ResourcesDownloadBox");
        public static readonly Box NotEnoughStorageBox = new(PopupPanelType.NotEnoughStorageBox, "Popup/NotEnoughStorageBox");
        public static readonly Box LanguageSettingBox = new(PopupPanelType.LanguageSettingBox, "Popup/LanguageSettingBox");
        public static readonly Box LanguageSettingComfirmBox = new(PopupPanelType.LanguageSettingComfirmBox, "Popup/LanguageSettingComfirmBox");
        public static readonly Box ConfirmBox = new(PopupPanelType.ConfirmBox, "Popup/ConfirmBox");
        /// <summary>
        /// Only the tracked type is that of an alert. The request is named AreaResourcesReadyBox,
        /// so it is closed by its own Hide method and not by HideAlert.
        /// </summary>
        public static readonly Box AreaResourcesReadyBox = new(PopupPanelType.Alert_DownloadFinishReloadMapScene, "Popup/AreaResourcesReadyBox");
        public static readonly Box ObstaclesIntroducePanel = new(PopupPanelType.ObstaclesIntroducePanel, "Popup/ObstaclesIntroducePanel");
    }

    public void ShowCheatBox() => Show(Boxes.CheatPanel);
    public void HideCheatBox(PopupPanel box) => Hide(box, Boxes.CheatPanel);
    public void ShowQuitGameConfirmBox() => Show(Boxes.GameQuitComfirmBox);
    public void HideQuitGameConfirmBox(PopupPanel box, PopupPanelCloseType close) => Hide(box, Boxes.GameQuitComfirmBox, close);
    public void ShowSettingBox() => Show(Boxes.SettingBox);
    public void HideSettingBox(PopupPanel box, PopupPanelCloseType close) => Hide(box, Boxes.SettingBox, close);
    public void ShowNetworkDisconnectivityBox() => Show(Boxes.NetworkDisconnectivityBox);
    public void HideNetworkDisconnectivityBox(PopupPanel box) => Hide(box, Boxes.NetworkDisconnectivityBox);
    public void ShowResourcesDownloadBox() => Show(Boxes.ResourcesDownloadBox);
    public void HideResourcesDownloadBox(PopupPanel box) => Hide(box, Boxes.ResourcesDownloadBox);
    public void ShowAreaResourcesReadyBox() => Show(Boxes.AreaResourcesReadyBox);
    public void HideAreaResourcesReadyBox(PopupPanel box) => Hide(box, Boxes.AreaResourcesReadyBox);
    public void ShowNotEnoughStorageBox() => Show(Boxes.NotEnoughStorageBox);
    public void HideNotEnoughStorageBox(PopupPanel box) => Hide(box, Boxes.NotEnoughStorageBox);
    public void ShowLanguageSettingBox() => Show(Boxes.LanguageSettingBox);
    public void HideLanguageSettingBox(PopupPanel box) => Hide(box, Boxes.LanguageSettingBox);
    public void ShowNotiPromptBox(NoticeBoxInfo info) => Show(Boxes.NoticeBox, info);
    /// <summary>
    /// The code travels in the untyped data of the request, so the box has to read it back as a
    /// string.
    /// </summary>
    public void ShowLanguageSettingComfirmBox(string code) => Show(Boxes.LanguageSettingComfirmBox, code);
    public void HideLanguageSettingComfirmBox(PopupPanel box) => Hide(box, Boxes.LanguageSettingComfirmBox);
    public void ShowConfirmBox(ConfirmBoxInfo info) => Show(Boxes.ConfirmBox, info);
    public void HideConfirmBox(PopupPanel box) => Hide(box, Boxes.ConfirmBox);
    public void ShowObstaclesIntroducePanel(string video) => Show(Boxes.ObstaclesIntroducePanel, video);
    public void HideObstaclesIntroducePanel(PopupPanel box) => Hide(box, Boxes.ObstaclesIntroducePanel);

    /// <summary>Shows a message with the buttons of a layout.</summary>
    /// <param name="layout">None for one that lies in the start's own file.</param>
    public void ShowAlert(PopupPanelType type, AlertInfo data, AlertType? layout) => ShowAlertAt(type, data, layout == null ? "Start/LastNote" : "Popup/Alert_" + layout);

    /// <summary>
    /// Takes its template directly, as it has no AlertType to build the path from.
    /// </summary>
    public void ShowAlertOKItemAward() => ShowAlertAt(PopupPanelType.Alert_FeatureGiftTip,
        new AlertInfo { content = LangConfig.Current.GetLangByKey("Feature_Promotion_Newbie_Mail_Content") }, "Popup/Alert_OK_ItemAward");

    /// <summary>
    /// All alerts share the name Alert, whatever their template, and ShowBox searches the cache by
    /// that name before the url plays any part. Only trackV1 tells one alert from another.
    /// </summary>
    void ShowAlertAt(PopupPanelType type, AlertInfo data, string template) =>
        ShowBox(new() { popupPanelType = nameof(Alert), url = template, trackV1 = type, data = data });

    public void HideAlert(PopupPanel box, PopupPanelType type, PopupPanelCloseType close) =>
        box.HidePopupPanel(new() { popupPanelType = nameof(Alert), trackV1 = type, trackV3 = close });

    /// <summary>
    /// WayOut runs before Hide, so exitEvent is called while the box is still open, and not at all
    /// if it is already hiding. Only an answer of true gives Recover; missing data, a missing
    /// event, false or an exception all give Normal.
    /// </summary>
    public void HideNotiPromptBox(PopupPanel box, NoticeBoxInfo? data, PopupPanelCloseType close) =>
        Hide(box, Boxes.NoticeBox, close, WayOut(box, () => data?.exitEvent?.Invoke(data.parameter) == true));
}

using WqKit;

namespace Brisklume;

public sealed partial class PopupPanelManager
{
    public void ShowGameBonusBoxUI() => Show("GameBonusBox");
    public void HideGameBonusBoxUI(PopupPanel box, PopupPanelCloseType close) => Hide(box, "GameBonusBox", close);
    public void ShowLevelRequirePreviewBox() => Show("LevelRequirePreview");
    public void HideLevelRequirePreviewBox(PopupPanel box) => Hide(box, "LevelRequirePreview");
    public void ShowCongratulationTip() => Show("CongratulationTip");
    public void HideCongratulationTip(PopupPanel box) => Hide(box, "CongratulationTip");
    public void ShowQuitConfirmBox() => Show("LevelQuit");
    public void HideQuitConfirmBox(PopupPanel box, PopupPanelCloseType close) => Hide(box, "LevelQuit", close);
    public void ShowAdd5Box(bool afterFailure) => Show("AddFiveStep", afterFailure);
    public void HideAdd5Box(PopupPanel box, PopupPanelCloseType close) => Hide(box, "AddFiveStep", close);

    public void ShowPropBuyBox(PropBuyInfo data, PopupPanelWayType way) => Show("PropBuyBox", data, way, data.SystemId);
    public void HidePropBuyBox(PopupPanel box, PropBuyInfo data, PopupPanelWayType way, PopupPanelCloseType close) => Hide(box, "PropBuyBox", close, way, data.SystemId);
    public void ShowMorePropBuyBox(PropBuyInfo data, PopupPanelWayType way) => Show("MorePropBuyPanel", data, way, data.SystemId);
    public void HideMorePropBuyBox(PopupPanel box, PropBuyInfo data, PopupPanelWayType way, PopupPanelCloseType close) => Hide(box, "MorePropBuyPanel", close, way, data.SystemId);
    public void ShowPropClaimBox(PropClaimInfo data, PopupPanelWayType way) => Show("PropClaimBox", data, way, data.SystemId);
    public void HidePropClaimBox(PopupPanel box, PropClaimInfo data, PopupPanelWayType way, PopupPanelCloseType close) => Hide(box, "PropClaimBox", close, way, data.SystemId);

    /// <summary>Opens the box from which a level starts, if the level is open.</summary>
    public void ShowStartBox(int level, PopupPanelWayType way, ShowStartBoxReason reason, Action<PopupPanel>? onLoaded = null)
    {
        WqDebug.Log($"ShowStartBox :{level} {reason}");
        if (level > LevelSetConfig.MaxOpenedLevel && level != BonusDataManager.Instance.GetBonusLevel() && ActivityManager.Instance?.GetLevelStatus(level) == null)
        {
            ShowLevelLocked(LangConfig.Current.GetLangByKey("CommingSoon.textMiddle"));
            return;
        }
        if (BonusDataManager.Instance.GameBonusBoxState == 1)
        {
            ShowGameBonusBoxUI();
            return;
        }
        if (reason != ShowStartBoxReason.keepSameReason) _lastStartReason = reason;
        if (GameConfig.Instance?.GetLevel(level) is not { } config)
        {
            ShowLevelLocked($"Is not opened！(Lv.{level})");
            return;
        }
        var info = CreateDefaultPopupPanelAnimInfo("LevelStart");
        var again = reason == ShowStartBoxReason.fromCurrentFailedLevel;
        (info.trackV1, info.data, info.wayType, info.onLoadDone) = (again ? PopupPanelType.Endbox : PopupPanelType.StartBox, config, way, onLoaded);
        LevelStart.IsRetry = again;
        ShowBox(info);
    }

    void ShowLevelLocked(string text) => ShowAlert(PopupPanelType.Alert_LevelLocked, new AlertInfo { content = text }, AlertType.Close);

    public void HideStartBox(PopupPanel box, PopupPanelWayType way, PopupPanelCloseType close, string key) => Hide(box, "LevelStart", close, way, key);
}

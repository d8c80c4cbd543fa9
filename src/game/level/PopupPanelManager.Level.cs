/*
 * Opens and closes the popups around a level, from the start box to the rewards. Boxes pairs a
 * panel type with a path for each popup, and a Show method and its Hide counterpart name the same
 * entry. The sale and claim boxes also pass the SystemId of their booster on both ways.
 * ShowStartBox is the one that decides something: it may answer with an alert or the bonus box,
 * and it keeps the reason of the last start in _lastStartReason for later calls.
 */
using WqKit;

namespace Brisklume;

public sealed partial class PopupPanelManager
{
    static partial class Boxes
    {
        public static readonly Box LevelRequirePreview = new(PopupPanelType.LevelRequirePreview, "Popup/LevelRequirePreview");
        public static readonly Box LevelStart = new(PopupPanelType.StartBox, "Popup/Startbox");
        public static readonly Box PropBuyBox = new(PopupPanelType.PropBuyBox, "Popup/PropBuyBox");
        public static readonly Box PropClaimBox = new(PopupPanelType.PropClaimBox, "Popup/PropClaimBox");
        public static readonly Box AddFiveStep = new(PopupPanelType.Add5, "Popup/Add5");
        public static readonly Box LevelQuit = new(PopupPanelType.QuitConfirm, "Popup/QuitConfirm");
        public static readonly Box CongratulationTip = new(PopupPanelType.CongratulationTip, "Popup/congratulation");
        public static readonly Box GameBonusBox = new(PopupPanelType.GameBonusBox, "Popup/GameBonusBox");
        public static readonly Box UILevelReward = new(PopupPanelType.Endboxwin, "Popup/StarAwards");
        public static readonly Box MorePropBuyPanel = new(PopupPanelType.LevelFailedPropBuyBox, "Popup/LevelFailPropBuyBox");
    }

    public void ShowGameBonusBoxUI() => Show(Boxes.GameBonusBox);
    public void HideGameBonusBoxUI(PopupPanel box, PopupPanelCloseType close) => Hide(box, Boxes.GameBonusBox, close);
    public void ShowLevelRequirePreviewBox() => Show(Boxes.LevelRequirePreview);
    public void HideLevelRequirePreviewBox(PopupPanel box) => Hide(box, Boxes.LevelRequirePreview);
    public void ShowStarAwards() => Show(Boxes.UILevelReward);
    public void HideStarAwards(PopupPanel box) => Hide(box, Boxes.UILevelReward);
    public void ShowCongratulationTip() => Show(Boxes.CongratulationTip);
    public void HideCongratulationTip(PopupPanel box) => Hide(box, Boxes.CongratulationTip);
    public void ShowQuitConfirmBox() => Show(Boxes.LevelQuit);
    public void HideQuitConfirmBox(PopupPanel box, PopupPanelCloseType close) => Hide(box, Boxes.LevelQuit, close);
    /// <summary>
    /// The flag travels as the data of the box, in the place where the sale boxes pass their info.
    /// </summary>
    public void ShowAdd5Box(bool afterFailure) => Show(Boxes.AddFiveStep, afterFailure);
    public void HideAdd5Box(PopupPanel box, PopupPanelCloseType close) => Hide(box, Boxes.AddFiveStep, close);

    /// <summary>
    /// SystemId comes from kind and number, so showing and hiding the same booster use the same
    /// key.
    /// </summary>
    public void ShowPropBuyBox(PropBuyInfo data, PopupPanelWayType way) => Show(Boxes.PropBuyBox, data, way, data.SystemId);
    public void HidePropBuyBox(PopupPanel box, PropBuyInfo data, PopupPanelWayType way, PopupPanelCloseType close) => Hide(box, Boxes.PropBuyBox, close, way, data.SystemId);
    public void ShowMorePropBuyBox(PropBuyInfo data, PopupPanelWayType way) => Show(Boxes.MorePropBuyPanel, data, way, data.SystemId);
    public void HideMorePropBuyBox(PopupPanel box, PropBuyInfo data, PopupPanelWayType way, PopupPanelCloseType close) => Hide(box, Boxes.MorePropBuyPanel, close, way, data.SystemId);
    public void ShowPropClaimBox(PropClaimInfo data, PopupPanelWayType way) => Show(Boxes.PropClaimBox, data, way, data.SystemId);
    public void HidePropClaimBox(PopupPanel box, PropClaimInfo data, PopupPanelWayType way, PopupPanelCloseType close) => Hide(box, Boxes.PropClaimBox, close, way, data.SystemId);

    /// <summary>Opens the box from which a level starts, if the level is open.</summary>
    public void ShowStartBox(int level, PopupPanelWayType way, ShowStartBoxReason reason, Action<PopupPanel>? onLoaded = null)
    {
        WqDebug.Log($"ShowStartBox :{level} {reason}");
        // A level beyond the maximum still opens if it is the bonus level or the activities know a
        // status for it. With a maximum of 100, level 101 is refused when neither holds; a missing
        // ActivityManager counts as no status.
        if (level > LevelSetConfig.MaxOpenedLevel && level != BonusDataManager.Instance.GetBonusLevel() && ActivityManager.Instance?.GetLevelStatus(level) == null)
        {
            ShowLevelLocked(LangConfig.Current.GetLangByKey("CommingSoon.textMiddle"));
            return;
        }
        // The bonus box takes the place of the start box. This call's reason isn't remembered
        // then, and onLoaded isn't passed on.
        if (BonusDataManager.Instance.GameBonusBoxState == 1)
        {
            ShowGameBonusBoxUI();
            return;
        }
        // Has to come before the retry check below. A box that returns after a sale passes
        // keepSameReason, so a retry stays a retry.
        if (reason != ShowStartBoxReason.keepSameReason) _lastStartReason = reason;
        if (GameConfig.Instance?.GetLevel(level) is not { } config)
        {
            ShowLevelLocked($"Is not opened！(Lv.{level})");
            return;
        }
        // Filled in by hand instead of through Show, because the tracking type and the callback
        // have to be set too.
        var info = CreateDefaultPopupPanelAnimInfo(Boxes.LevelStart);
        var again = _lastStartReason == ShowStartBoxReason.fromCurrentFailedLevel;
        (info.trackV1, info.data, info.wayType, info.onLoadDone) = (again ? PopupPanelType.Endbox : PopupPanelType.StartBox, config, way, onLoaded);
        // This is the class of the box, not the entry in Boxes. It is set before ShowBox so that
        // the opening box can already read it.
        LevelStart.IsRetry = again;
        ShowBox(info);
    }

    void ShowLevelLocked(string text) => ShowAlert(PopupPanelType.Alert_LevelLocked, new AlertInfo { content = text }, AlertType.Close);

    public void HideStartBox(PopupPanel box, PopupPanelWayType way, PopupPanelCloseType close, string key) => Hide(box, Boxes.LevelStart, close, way, key);
}

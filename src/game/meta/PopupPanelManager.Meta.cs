using WqKit;

namespace Brisklume;

public sealed partial class PopupPanelManager
{
    public void ShowEvaluationBox() => Show("EvaluationBox");
    public void HideEvaluationBox(PopupPanel box) => Hide(box, "EvaluationBox");
    public void ShowDailyBonus() => Show("DailyBonusBox");
    public void HideDailyBonus(PopupPanel box, PopupPanelCloseType close) => Hide(box, "DailyBonusBox", close);
    public void ShowAddStarBox() => Show("AddStarBox");
    public void HideAddStarBox(PopupPanel box, PopupPanelCloseType close) => Hide(box, "AddStarBox", close);
    public void ShowMailBox() => Show("MailBoxUI");
    public void HideMailBox(PopupPanel box, PopupPanelCloseType close) => Hide(box, "MailBoxUI", close);
    public void ShowMailLetterPaper() => Show("MailLetterPaper");
    public void HideMailLetterPaper(PopupPanel box, PopupPanelCloseType close) => Hide(box, "MailLetterPaper", close);
    public void ShowTaskUpdateUI() => Show("TaskUpdateShow");
    public void HideTaskUpdateUI(PopupPanel box, PopupPanelCloseType close) => Hide(box, "TaskUpdateShow", close);
    public void ShowRatingGameFeedbackBox() => Show("RatingGameFeedbackBox");
    public void HideRatingGameFeedbackBox(PopupPanel box) => Hide(box, "RatingGameFeedbackBox");
    public void ShowRatingTransistionPopup() => Show("RatingTransistionPopup");
    public void HideRatingTransistionPopup(PopupPanel box) => Hide(box, "RatingTransistionPopup");
    public void ShowWorldMap() => Show("WorldMapBox");
    public void HideWorldMap(PopupPanel box, PopupPanelCloseType close) => Hide(box, "WorldMapBox", close);
    public void ShowOpenGiftView(object data) => Show("OpenGiftView", data);
    public void HideOpenGiftView(PopupPanel box) => Hide(box, "OpenGiftView", PopupPanelCloseType.OK);
    public void ShowCharacterInfoBox(object data) => Show("CharacterInfoPanel", data);
    public void HideCharacterInfoBox(PopupPanel box) => Hide(box, "CharacterInfoPanel");
    public void ShowRoomCompeleteBox(string areaKey) => Show("RoomCompeleteBox", areaKey);
    public void HideRoomCompeleteBox(PopupPanel box) => Hide(box, "RoomCompeleteBox");

    public void ShowTimeSpeedUpBox(string id, PopupPanelWayType way, Action<PopupPanel>? onLoaded) => Show("TimeSpeedUpBox", id, way, onLoaded: onLoaded);

    public void HideTimeSpeedUpBox(PopupPanel? box, PopupPanelCloseType close)
    {
        if (box == null) WqDebug.LogError("[PopupPanelManager]HideTimeSpeedUpBox: popup = null");
        else Hide(box, "TimeSpeedUpBox", close);
    }
}

/*
 * Opens and closes popups by name, with one Show and one Hide method for each entry in Boxes. An
 * entry ties a PopupPanelType to the path of its prefab, and both methods of a pair pass the same
 * entry, so a popup must be closed by the Hide that matches its Show. Show methods pass on
 * whatever data the popup needs, while Hide methods take the popup instance itself and, for some,
 * the way it was closed.
 */
using WqKit;

namespace Brisklume;

public sealed partial class PopupPanelManager
{
    static partial class Boxes
    {
        /// <summary>
        /// A full asset path with its extension, where the entries below use short "Popup/" paths;
        /// the two forms are not interchangeable text.
        /// </summary>
        public static readonly Box DailyBonusBox = new(PopupPanelType.DailyBonus, "Assets/Art/AbResources/VuzUI/DailyBonus/DailyBonusBox.prefab");
        /// <summary>
        /// The prefab's name differs from the field's and the type's, so searching for "Evaluation"
        /// won't find it.
        /// </summary>
        public static readonly Box EvaluationBox = new(PopupPanelType.Evaluation, "Popup/MapUIRatingGame");
        public static readonly Box OpenGiftView = new(PopupPanelType.OpenGiftView, "Popup/OpenGiftView");
        public static readonly Box AddStarBox = new(PopupPanelType.AddStarBox, "Popup/AddStarBox");
        public static readonly Box TimeSpeedUpBox = new(PopupPanelType.TimeSpeedUpBox, "Popup/TimeSpeedUpBox");
        public static readonly Box MailBoxUI = new(PopupPanelType.MailBox, "Popup/MailBox");
        public static readonly Box MailLetterPaper = new(PopupPanelType.MailPaper, "Popup/MailLetterPaper");
        public static readonly Box TaskUpdateShow = new(PopupPanelType.TaskUpdateUI, "Popup/TaskUpdateUI");
        public static readonly Box CharacterInfoPanel = new(PopupPanelType.CharacterInfoBox, "Popup/CharacterInfoBox");
        public static readonly Box RoomCompeleteBox = new(PopupPanelType.RoomCompeleteBox, "Popup/RoomCompeleteBox");
        public static readonly Box RatingTransistionPopup = new(PopupPanelType.RatingTransistionPopup, "Popup/RatingTransistionPopup");
        public static readonly Box WorldMapBox = new(PopupPanelType.WorldMapBox, "Popup/MapUIWorldMap");
    }

    public void ShowEvaluationBox() => Show(Boxes.EvaluationBox);
    /// <summary>
    /// Takes no close type from the caller, so Hide runs without one being given.
    /// </summary>
    public void HideEvaluationBox(PopupPanel box) => Hide(box, Boxes.EvaluationBox);
    public void ShowDailyBonus() => Show(Boxes.DailyBonusBox);
    public void HideDailyBonus(PopupPanel box, PopupPanelCloseType close) => Hide(box, Boxes.DailyBonusBox, close);
    public void ShowAddStarBox() => Show(Boxes.AddStarBox);
    public void HideAddStarBox(PopupPanel box, PopupPanelCloseType close) => Hide(box, Boxes.AddStarBox, close);
    public void ShowMailBox() => Show(Boxes.MailBoxUI);
    public void HideMailBox(PopupPanel box, PopupPanelCloseType close) => Hide(box, Boxes.MailBoxUI, close);
    public void ShowMailLetterPaper() => Show(Boxes.MailLetterPaper);
    public void HideMailLetterPaper(PopupPanel box, PopupPanelCloseType close) => Hide(box, Boxes.MailLetterPaper, close);
    public void ShowTaskUpdateUI() => Show(Boxes.TaskUpdateShow);
    public void HideTaskUpdateUI(PopupPanel box, PopupPanelCloseType close) => Hide(box, Boxes.TaskUpdateShow, close);
    public void ShowRatingTransistionPopup() => Show(Boxes.RatingTransistionPopup);
    public void HideRatingTransistionPopup(PopupPanel box) => Hide(box, Boxes.RatingTransistionPopup);
    public void ShowWorldMap() => Show(Boxes.WorldMapBox);
    public void HideWorldMap(PopupPanel box, PopupPanelCloseType close) => Hide(box, Boxes.WorldMapBox, close);
    /// <summary>
    /// The data is handed on as a plain object, so the compiler can't catch a wrong type here.
    /// </summary>
    public void ShowOpenGiftView(object data) => Show(Boxes.OpenGiftView, data);
    /// <summary>
    /// Closes as OK whatever led to it; callers have no way to report another close type.
    /// </summary>
    public void HideOpenGiftView(PopupPanel box) => Hide(box, Boxes.OpenGiftView, PopupPanelCloseType.OK);
    public void ShowCharacterInfoBox(object data) => Show(Boxes.CharacterInfoPanel, data);
    public void HideCharacterInfoBox(PopupPanel box) => Hide(box, Boxes.CharacterInfoPanel);
    public void ShowRoomCompeleteBox(string areaKey) => Show(Boxes.RoomCompeleteBox, areaKey);
    public void HideRoomCompeleteBox(PopupPanel box) => Hide(box, Boxes.RoomCompeleteBox);

    /// <summary>
    /// Passes two values, id and way, and names onLoaded so that it binds to the callback parameter
    /// and isn't taken for more data.
    /// </summary>
    public void ShowTimeSpeedUpBox(string id, PopupPanelWayType way, Action<PopupPanel>? onLoaded) => Show(Boxes.TimeSpeedUpBox, id, way, onLoaded: onLoaded);

    /// <summary>
    /// Accepts a null popup, unlike the other Hide methods: that is logged and nothing is hidden.
    /// </summary>
    public void HideTimeSpeedUpBox(PopupPanel? box, PopupPanelCloseType close)
    {
        if (box == null) WqDebug.LogError("[PopupPanelManager]HideTimeSpeedUpBox: popup = null");
        else Hide(box, Boxes.TimeSpeedUpBox, close);
    }
}

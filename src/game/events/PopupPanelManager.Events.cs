/*
 * Ties the popups of the live events to their prefabs and gives callers a typed way to open and
 * close them. Boxes holds one descriptor for each popup, made of a PopupPanelType and an asset
 * path, and a Show and a Hide method share that descriptor. Show methods pass it to the common
 * Show, some with a flag or a text for the panel; Hide methods also take the panel to be closed. A
 * new popup therefore needs a descriptor and both methods, and the two must name the same
 * descriptor.
 */
namespace Brisklume;

public sealed partial class PopupPanelManager
{
    static partial class Boxes
    {
        /// <summary>
        /// The two Easter boxes have short paths without folder root or extension, while those
        /// below give the full asset path with .prefab. Keep each form as it is when copying a row.
        /// </summary>
        public static readonly Box EasterDayActivityMainUI = new(PopupPanelType.EasterDayActivityMainUI, "Popup/FestivalEasterBox");
        public static readonly Box EasterDayActivityMapEnegyUI = new(PopupPanelType.EasterDayActivityMapEnegyUI, "Popup/FestivalEasterMapEnegyUI");
        /// <summary>
        /// This folder lies directly under AbResources, not under Activity as those of the rows
        /// below do.
        /// </summary>
        public static readonly Box FoodTruckActivityMainUI = new(PopupPanelType.FoodTruckActivityMainUI, "Assets/Art/AbResources/DailyEventFoodTruck/MapUIFoodTruckBox.prefab");
        public static readonly Box SaveMoneyActivityBox = new(PopupPanelType.SaveMoneyActivityBox, "Assets/Art/AbResources/Activity/DailyEventSaveMoney/MapUISaveMoney.prefab");
        /// <summary>
        /// The descriptor's name and its panel type differ here: code that looks for the open panel
        /// by type needs BalloonActivityBox.
        /// </summary>
        public static readonly Box BalloonActivityMainUI = new(PopupPanelType.BalloonActivityBox, "Assets/Art/AbResources/Activity/DailyEventBalloon/MapUIBalloonBox.prefab");
        /// <summary>
        /// Three spellings meet in this row: the field says Balloon, the panel type Balloom, and
        /// the prefab is called CollectPrompt. Search for all of them before renaming one.
        /// </summary>
        public static readonly Box BalloonCollectPromptAddFive = new(PopupPanelType.BalloomPromptAddFive, "Assets/Art/AbResources/Activity/DailyEventBalloon/MapUIBalloon_CollectPrompt.prefab");
        /// <summary>
        /// As with the balloon box, the type is called ActivityBox although the field and the
        /// methods say MainUI.
        /// </summary>
        public static readonly Box LuckyStreakActivityMainUI = new(PopupPanelType.LuckyStreakActivityBox, "Assets/Art/AbResources/Activity/DailyEventLuckyStreak/MapUILuckyStreak.prefab");
        public static readonly Box LuckyStreakPomptAddFive = new(PopupPanelType.LuckyStreakPomptAddFive, "Assets/Art/AbResources/Activity/DailyEventLuckyStreak/LuckyStreak_QuitComfirm.prefab");
        /// <summary>
        /// Field, type and prefab say BuyEnergy, Chance and BuyShovel, yet all three belong to this
        /// one popup.
        /// </summary>
        public static readonly Box BeachActivityBuyEnergyUI = new(PopupPanelType.BeachActivityChanceUI, "Assets/Art/AbResources/Activity/BeachPartyEvent/BeachParty_BuyShovel.prefab");
        public static readonly Box BeachActivityIntroUI = new(PopupPanelType.BeachActivityIntroUI, "Assets/Art/AbResources/Activity/BeachPartyEvent/BeachParty_RuleIntro.prefab");
        public static readonly Box BeachActivityMainUI = new(PopupPanelType.BeachActivityMainUI, "Assets/Art/AbResources/Activity/BeachPartyEvent/Beachparty_MainPanel.prefab");
        public static readonly Box BeachActivityStatusUI = new(PopupPanelType.BeachActivityStatusUI, "Assets/Art/AbResources/Activity/BeachPartyEvent/BeachParty_StatusBox.prefab");
        /// <summary>
        /// The field and its methods are named after summer, but the type and the folder belong to
        /// the beach party.
        /// </summary>
        public static readonly Box SummerPromptQuitLevel = new(PopupPanelType.BeachActivityPromptQuitLevel, "Assets/Art/AbResources/Activity/BeachPartyEvent/BeachParty_ShovelReduce.prefab");
        public static readonly Box FindDucksActivityMainUI = new(PopupPanelType.FindDucksActivityMainUI, "Assets/Art/AbResources/Activity/DailyEventFindingDucks/FindingDucks.prefab");
        /// <summary>
        /// Energy is spelled in full in this field, its type and its path; only the Show and Hide
        /// methods drop the r.
        /// </summary>
        public static readonly Box FindDucksActivityMapEnergyUI = new(PopupPanelType.FindDucksActivityMapEnergyUI, "Assets/Art/AbResources/Activity/DailyEventFindingDucks/FindingDucksMapEnergyUI.prefab");
        public static readonly Box ToyCarRacingActivityIntroUI = new(PopupPanelType.ToyCarRacingActivityIntroUI, "Assets/Art/AbResources/Activity/DailyEventToyCar/ToyCarRacing_Start.prefab");
        public static readonly Box ToyCarRacingActivityMainUI = new(PopupPanelType.ToyCarRacingActivityMainUI, "Assets/Art/AbResources/Activity/DailyEventToyCar/ToyCarRacing_Main.prefab");
        public static readonly Box ToyCarRacingActivitySelectTeamUI = new(PopupPanelType.ToyCarRacingActivitySelectTeamUI, "Assets/Art/AbResources/Activity/DailyEventToyCar/ToyCarRacing_Choose.prefab");
        public static readonly Box ToyCarRacingActivityStartRaceUI = new(PopupPanelType.ToyCarRacingActivityStartRaceUI, "Assets/Art/AbResources/Activity/DailyEventToyCar/ToyCarRacing_Joined.prefab");
        /// <summary>
        /// The type ends in UI and the field does not, so a text search for the field's name finds
        /// both.
        /// </summary>
        public static readonly Box ToyCarRacingLevelQuitConfirm = new(PopupPanelType.ToyCarRacingLevelQuitConfirmUI, "Assets/Art/AbResources/Activity/DailyEventToyCar/ToyCarRacing_GiveUp.prefab");
    }

    /// <summary>
    /// Without a second argument the panel gets nothing from its caller and has to find its data by
    /// itself.
    /// </summary>
    public void ShowEasterDayMapEnegyUI() => Show(Boxes.EasterDayActivityMapEnegyUI);
    /// <summary>
    /// The caller passes the panel that is to go, and the descriptor tells Hide which popup it
    /// belongs to. A descriptor that doesn't fit the one used in Show would break the pair.
    /// </summary>
    public void HideEasterDayMapEnegyUI(PopupPanel box) => Hide(box, Boxes.EasterDayActivityMapEnegyUI);
    public void ShowBalloomPromptAddFive() => Show(Boxes.BalloonCollectPromptAddFive);
    public void HideBalloomPromptAddFive(PopupPanel box) => Hide(box, Boxes.BalloonCollectPromptAddFive);
    public void ShowLuckyStreakPomptAddFive() => Show(Boxes.LuckyStreakPomptAddFive);
    public void HideLuckyStreakPomptAddFive(PopupPanel box) => Hide(box, Boxes.LuckyStreakPomptAddFive);
    public void ShowBeachActivityBuyEnergyUI() => Show(Boxes.BeachActivityBuyEnergyUI);
    public void HideBeachActivityBuyEnergyUI(PopupPanel box) => Hide(box, Boxes.BeachActivityBuyEnergyUI);
    public void ShowBeachActivityIntroUI() => Show(Boxes.BeachActivityIntroUI);
    public void HideBeachActivityIntroUI(PopupPanel box) => Hide(box, Boxes.BeachActivityIntroUI);
    public void ShowBeachActivityMainUI() => Show(Boxes.BeachActivityMainUI);
    public void HideBeachActivityMainUI(PopupPanel box) => Hide(box, Boxes.BeachActivityMainUI);
    /// <summary>
    /// The text is handed on unchanged, so its meaning is a matter between the caller and the
    /// panel.
    /// </summary>
    public void ShowBeachActivityStatusUI(string source) => Show(Boxes.BeachActivityStatusUI, source);
    public void HideBeachActivityStatusUI(PopupPanel box) => Hide(box, Boxes.BeachActivityStatusUI);
    public void ShowFindDucksActivityMapEnegyUI() => Show(Boxes.FindDucksActivityMapEnergyUI);
    public void HideFindDucksActivityMapEnegyUI(PopupPanel box) => Hide(box, Boxes.FindDucksActivityMapEnergyUI);
    /// <summary>
    /// The flag may be left out here and is then false; the other methods with this flag make their
    /// callers state it.
    /// </summary>
    public void ShowToyCarRacingActivityMainUI(bool automatic = false) => Show(Boxes.ToyCarRacingActivityMainUI, automatic);
    public void HideToyCarRacingActivityMainUI(PopupPanel box) => Hide(box, Boxes.ToyCarRacingActivityMainUI);
    public void ShowToyCarRacingActivitySelectTeamUI() => Show(Boxes.ToyCarRacingActivitySelectTeamUI);
    public void HideToyCarRacingActivitySelectTeamUI(PopupPanel box) => Hide(box, Boxes.ToyCarRacingActivitySelectTeamUI);
    public void ShowToyCarRacingActivityStartRaceUI() => Show(Boxes.ToyCarRacingActivityStartRaceUI);
    public void HideToyCarRacingActivityStartRaceUI(PopupPanel box) => Hide(box, Boxes.ToyCarRacingActivityStartRaceUI);
    public void ShowToyCarRacingLevelQuitConfirm() => Show(Boxes.ToyCarRacingLevelQuitConfirm);
    public void HideToyCarRacingLevelQuitConfirm(PopupPanel box) => Hide(box, Boxes.ToyCarRacingLevelQuitConfirm);
    /// <summary>
    /// In MapActivityController a flag of this name is true when the box opens after the opening
    /// scene and false after a click. Here it is only passed on to the panel.
    /// </summary>
    public void ShowEasterDayActivityMainUI(bool automatic) => Show(Boxes.EasterDayActivityMainUI, automatic);
    public void HideEasterDayActivityMainUI(PopupPanel box) => Hide(box, Boxes.EasterDayActivityMainUI);
    public void ShowFoodTruckActivityMainUI(bool automatic) => Show(Boxes.FoodTruckActivityMainUI, automatic);
    public void HideFoodTruckActivityMainUI(PopupPanel box) => Hide(box, Boxes.FoodTruckActivityMainUI);
    public void ShowSaveMoneyActivityBox(bool automatic) => Show(Boxes.SaveMoneyActivityBox, automatic);
    public void HideSaveMoneyActivityBox(PopupPanel box) => Hide(box, Boxes.SaveMoneyActivityBox);
    public void ShowBalloonActivityMainUI(bool automatic) => Show(Boxes.BalloonActivityMainUI, automatic);
    public void HideBalloonActivityMainUI(PopupPanel box) => Hide(box, Boxes.BalloonActivityMainUI);
    public void ShowFindDucksActivityMainUI(bool automatic) => Show(Boxes.FindDucksActivityMainUI, automatic);
    public void HideFindDucksActivityMainUI(PopupPanel box) => Hide(box, Boxes.FindDucksActivityMainUI);
    public void ShowToyCarRacingActivityIntroUI(bool automatic) => Show(Boxes.ToyCarRacingActivityIntroUI, automatic);
    public void HideToyCarRacingActivityIntroUI(PopupPanel box) => Hide(box, Boxes.ToyCarRacingActivityIntroUI);
    /// <summary>
    /// Takes a text where most main boxes take the automatic flag, so the two kinds of call can't
    /// be exchanged.
    /// </summary>
    public void ShowLuckyStreakActivityMainUI(string source) => Show(Boxes.LuckyStreakActivityMainUI, source);
    public void HideLuckyStreakActivityMainUI(PopupPanel box) => Hide(box, Boxes.LuckyStreakActivityMainUI);
    public void HideSummerPromptQuitLevel(PopupPanel box) => Hide(box, Boxes.SummerPromptQuitLevel);

    /// <summary>
    /// Inside this class the name SummerPromptQuitLevel is reached through Boxes; the static class
    /// of the same name holds only the flag quitLevelFail.
    /// </summary>
    public void ShowSummerPromptQuitLevel() => Show(Boxes.SummerPromptQuitLevel);
}

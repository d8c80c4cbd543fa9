/*
 * Names the choices that a popup request carries: how the box moves, how it was closed, why the
 * start box opened and what the opening is tracked as. PopupPanelManager puts them into the
 * request as wayType, trackV3 and trackV1, and hands the last to the tracker. Nearly all values
 * are implicit, so a member's place in its list decides its number.
 */
namespace Brisklume;

/// <summary>How a box comes and goes.</summary>
public enum PopupPanelWayType
{
    /// <summary>
    /// Being 0, this is also the value of a field that nobody has set; Show and Hide use it unless
    /// told otherwise.
    /// </summary>
    Normal,
    /// <summary>The box comes back, or steps aside for another.</summary>
    Recover,
    /// <summary>
    /// WayOut does not choose these; a caller has to pass them itself.
    /// </summary>
    SLIDE_UP, SLIDE_DOWN, SLIDE_LEFT, SLIDE_RIGHT,
}

/// <summary>How a box was closed.</summary>
public enum PopupPanelCloseType
{
    /// <summary>
    /// Hide reports Close unless its caller passes another value, so a box with several buttons
    /// must hand its own on.
    /// </summary>
    Close, OK,
    /// <summary>Another box opens in its place.</summary>
    Goto,
}

/// <summary>Why the level start box opened.</summary>
public enum ShowStartBoxReason
{
    /// <summary>
    /// These run from 0 to 5. No member has 6, because the next one is set to 7 by hand.
    /// </summary>
    fromTask, fromMapButton, fromPriorLevel, fromCurrentFailedLevel, otherReason, fromChristmasShopBox,
    /// <summary>Keeps the reason from before.</summary>
    keepSameReason = 7,
    /// <summary>
    /// Counting goes on from 7, so this line starts at 8 and fromToyCarRacingActivity ends at 14. A
    /// new member is best added at the end, where it moves no other number.
    /// </summary>
    fromEasterDayActivity, fromFoodTruckActivity, fromBalloonActivity, fromLuckyStreakActivity, fromBeachActivity,
    fromFindDucksActivity, fromToyCarRacingActivity,
}

/// <summary>What a box is called where openings are counted.</summary>
public enum PopupPanelType
{
    /// <summary>
    /// A type need not match the name of its box: NoticeBox is tracked as Notifications, and the
    /// many alerts share one name but differ here. A member put in between raises the number of
    /// each one after it.
    /// </summary>
    Default, Add5, Alert_DownloadFinishReloadMapScene, Alert_UserId, Alert_LevelLocked, Alert_UserDataException,
    Alert_ResetUserData, Alert_UserDataDisSyncable, Alert_CheatAuthChanged, Alert_ServerUrlChanged, Alert_GroupIdChanged,
    Alert_FBFailed, Alert_EnergyFull, Alert_RatingSendSucc, CheatPanel, CongratulationTip, DiamondShop, Endbox, Endboxwin,
    EnergyBox, FacebookConnectBox_Auto, FacebookConnectBox_Award, FacebookConnectBox_Got, FacebookLoginSucc, FacebookLoginFailed,
    FacebookLogout, LevelRequirePreview, Notifications, QuitConfirm, GameQuitComfirmBox, StartBox, PropBuyBox, PropClaimBox,
    PropBuyPromptBox, PurchasePromptBox_Succ, PurchasePromptBox_Failed, PurchasePromptBox_ServerError, PurchasePromptBox_Invalid,
    SendMessageBox, TutoBtn_Bottom_Panel, TutoBtn_Center_Panel, DailyBonus, Evaluation, OpenGiftView, AddStarBox, TimeSpeedUpBox,
    SettingBox, ChooseAvatarBox, MailBox, MailPaper, TaskUpdateUI, GameBonusBox, InputNameBox, CommingSoon,
    NetworkDisconnectivityBox, ResourcesDownloadBox, NotEnoughStorageBox, UserSyncChooseBox, CharacterScreen, CharacterInfoBox,
    RoomCompeleteBox, LevelFailedPropBuyBox, FB1stLoginAwardBox, FacebookConnectedBox, UserSyncConfirmBox, RatingGameFeedbackBox,
    Alert_NoAds, VideoAdsRewardBox, CoinSaleGiftBox, RatingTransistionPopup, LanguageSettingBox, LanguageSettingComfirmBox,
    CoinSaleFeatureGiftBoxPop, Alert_FeatureGiftTip, AmazonGiftBox, Alert_AmazonGiftTip, FindDucksGiftBox,
    EasterDayActivityMainUI, EasterDayActivityMapEnegyUI, FoodTruckActivityMainUI, SaveMoneyActivityBox, ConfirmBox,
    BalloomPromptAddFive, BalloonActivityBox, WorldMapBox, LuckyStreakActivityBox, LuckyStreakPomptAddFive,
    DeepLinkAwardErrorBox, BeachActivityChanceUI, BeachActivityIntroUI, BeachActivityMainUI, BeachActivityStatusUI,
    BeachActivityPromptQuitLevel, ObstaclesIntroducePanel, Alert_BeachActivityClose, FindDucksActivityMainUI,
    FindDucksActivityMapEnergyUI, ToyCarRacingActivityIntroUI, ToyCarRacingActivityMainUI, ToyCarRacingActivitySelectTeamUI,
    ToyCarRacingActivityStartRaceUI, ToyCarRacingLevelQuitConfirmUI,
}

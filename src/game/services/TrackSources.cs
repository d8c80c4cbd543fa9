namespace Brisklume;

/// <summary>Where the player got something from; reported with every gain.</summary>
public enum TrackGotSource
{
    none, Cheat, MailWq, MailSend, MailLocal, FacebookConnect, FacebookAccept, PropBuyBox, IAP, TaskCompleteGift, LevelReward,
    PassLevel, DailyBonus, OffLine, OnLine, Recharge, UnLimitEnergyOver, LeaveLevelWithNoMoves, Visit, Edit, Cutscene, Guide,
    TaskUpdate, AddMoves, VideoAds, LevelEndBonus, EventFestivalA, EventEasterDayActivity, FoodTruckActivity, BalloonActivity,
    DeepLink, BeachPartyActivity, FindDucksActivity, ToyCarActivity,
}

/// <summary>What coins were spent on; reported by name.</summary>
public enum UseCashSourceType
{
    Cheat = -1, PropBuy, EnergyBuy, AddFiveMoves, BuildingSpeedUp, ChangeSkin, Dailybonus = 6, BeachActivityEnergyBuy,
}

/// <summary>Where social actions start from.</summary>
public enum SocialTrackSource { AutoLogin, LauncherLogin, SocialPanel, SendGiftPanel, AskGiftPanel, RoomCompletePanel, SettingPanel }

/// <summary>What became of them.</summary>
public enum SocialAction { Send, SendSucc, AcceptReward }

/// <summary>How the number of moves changes after the player was offered more.</summary>
public enum TrackAddFiveDetailActionType { Buy, UseOneStep, ElimAddStepElement }

namespace Brisklume;

/// <summary>What the game server is asked or told. The names go over the wire as they are, misspelt or not.</summary>
public enum GameServerRequestCmd
{
    userSyncCheck, user, save, fbSync, levelScores, sendGift, acceptGift, getInboxMessages, getVisits, tapTree, uploadFeedback, visit,
    getWishingTreeTaps, getFrequentlyUpdateData, getVaildActivityIDs, getActivityInfo, getEventCRobotsInfo, getMailList, acceptMail,
    refuseMail, getFriendList, requestFriend, syncFbFriends, deleteFriends, askGift, getUserGiftRecord, getUserFirstFacebookReward,
    setUserFirstFacebookReward, exchangeDeepLink, getIfSrUsesr, getVisitsInfo,
}

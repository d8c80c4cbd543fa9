namespace WqKit;

/// <summary>The values that views follow. A property's key is the name of its value here.</summary>
public enum ModelPropKey
{
    UserMusic, UserSound, UserCash, UserEnergy, UserStar, UserLevel, UserProps, UserStartProps, UserLevelInfo, UserTask,
    UserUnlimitedEnergy, LevelMoves, LevelStars, LevelScore, LevelTargets, LevelTargetsInstantly, FacebookLoginLogout,
    UserFriends, FriendMaxLevel, FriendsAction, FriendsLevelInfo, Picture, SuccessfulSwitch, LevelTargetSatisfied,
    OnExitElement, CurrentMap,
}

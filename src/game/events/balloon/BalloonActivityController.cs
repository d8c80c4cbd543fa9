using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>
/// A race of balloons. Each special piece that the player makes in a level that he wins lifts him. With some he takes off and gets a gift; from then on
/// he has a place among his rivals, and that which he has at the end decides what he gets then.
/// </summary>
public sealed class BalloonActivityController : RaceActivityController
{
    const string REWARD_PANEL = "Assets/Art/AbResources/Activity/DailyEventBalloon/LevelReward";

    /// <summary>What gifts come in: that for taking off and for taking part, that for the second and third, and that for the first.</summary>
    const string Gift = "UIRewardAnimation/Balloon", Chest = Gift + "Chest", Treasure = Gift + "Treasure";

    readonly BalloonActivityUserModel _userModel = new();

    /// <summary>The player has come home, and hasn't been told yet whether he has risen.</summary>
    bool _mayHaveRisen;

    protected override string SceneFile => "DailyEventBalloon";
    protected override string OpeningScene => "E_HotAirBalloon_Intro";
    protected override string ClosingScene => _userModel.hasGotBaseAwards ? "E_HotAirBalloon_End" : "E_HotAirBalloon_Disappear";
    protected override string ThingName => "Balloon";

    public override ActivityType GetActivityType() => ActivityType.DailyEvent_Balloon_A;
    public override BalloonActivityUserModel GetUserModel() => _userModel;
    public override string LvBtnPicture => "Events/event_balloon";

    protected override void ShowMainBox(bool automatic) => PopupPanelManager.Current?.ShowBalloonActivityMainUI(automatic);

    // ---- the others

    /// <summary>It doesn't begin before its rivals are known.</summary>
    public override void UpdateStatus()
    {
        if (_userModel.npcs.Count > 0) base.UpdateStatus();
        else if (!_userModel.isClosed && GetIsStartConditionPassed()) GameServerHelper.Instance?.GetEventCRobotsInfo(RivalCount);
    }

    protected override void Start()
    {
        base.Start();
        Tracker.Track("openBalloon", PlayerGroup, BalloonActivityConfig.BaseAwardsGroup, Id);
    }

    /// <summary>Among which rivals the player flies.</summary>
    static string? PlayerGroup => BalloonActivityConfig.Current.GetPlayerGroupConf(LastDayLevels)?.groupId;

    static int RivalCount => BalloonActivityConfig.Current.GetRivals(LastDayLevels).Count();

    public void OnGetEventCRobotsInfoResult(WqJSONObject? users)
    {
        // Asked twice, they are still the same.
        if (_userModel.npcs.Count > 0) return;
        _userModel.SetNPCHeadIconsAndNames((users?.list ?? []).OfType<WqJSONObject>(), RivalCount);
        UpdateStatus();
        UpdateViews();
    }

    /// <summary>Everybody's place at this moment, but not after the end of the race.</summary>
    public List<BalloonActivityUserModel.RankListItemData> RefreshRankList()
    {
        RefreshNPCs(0);
        return _userModel.GetRankList();
    }

    void RefreshNPCs(int gained)
    {
        var (opened, now) = RivalTime;
        _userModel.RefreshNPCs(opened, now, LastDayLevels, gained);
    }

    int Rank => RefreshRankList().Find(static entry => entry.rival == null)!.rank;

    // ---- in a level

    protected override int CountOf(LevelLog level) => level.bombGenerateCountForEventC;
    protected override void AddPieces(int count) => _userModel.bombCount += count;

    public override void OnLevelComplete()
    {
        base.OnLevelComplete();
        if (!GetIsShowAwardsInLevel()) return;
        RefreshNPCs(PiecesGot);
        if (PiecesGot == 0) return;
        LevelReward = REWARD_PANEL;
        Tracker.Track("gotBalloonBomb", PlayerGroup, PiecesGot, _userModel.bombCount, Id);
    }

    public override bool ShowQuitPrompt(QuitSource source)
    {
        if (source != QuitSource.GameFailedQuit || !HasPiecesToLose) return false;
        PopupPanelManager.Current?.ShowBalloomPromptAddFive();
        return true;
    }

    // ---- at home

    public override void OnEnteredMapScene()
    {
        _mayHaveRisen = true;
        base.OnEnteredMapScene();
    }

    public override void CheckNoBlockMapSceneAutoShow(MapType map)
    {
        if (_userModel.bombCount == _userModel.lastBombCount) return;
        (ActivityEntry.Of(GetActivityType()) as BalloonActivityEntry)?.ShowBombCount(_userModel.lastBombCount, _userModel.bombCount);
        Thing?.Act("Victory", 0);
        _userModel.lastBombCount = _userModel.bombCount;
    }

    public override bool CheckFinalMapSceneAutoShow(MapType map)
    {
        if (!IsRunning || map is not (MapType.House or MapType.Island)) return false;
        if (TakeOff()) return true;
        if (!_mayHaveRisen) return false;
        _mayHaveRisen = false;
        if (_userModel.period != 2 || _userModel.lastShownRank > 0 && Rank >= _userModel.lastShownRank) return false;
        ShowMainBox(automatic: true);
        return true;
    }

    /// <summary>Whoever has enough gets a gift, once.</summary>
    bool TakeOff()
    {
        if (_userModel.period != 1) return false;
        var awards = BalloonActivityConfig.Current.GetBaseAwards();
        _userModel.hasGotBaseAwards = true;
        Tracker.Track("gotBalloonRewards", PlayerGroup, 1, "Base", Id);
        ShowGiftView(Gift, awards, OpenGiftView.GrantUnseen(awards, TrackGotSource.BalloonActivity));
        Changed();
        UpdateViews();
        return true;
    }

    /// <summary>Who has got up there in his last level still flies along.</summary>
    protected override IEnumerator ShowEnd()
    {
        if (TakeOff()) yield return null;
        var (isFlying, rank) = (_userModel.hasGotBaseAwards, Rank);
        var awards = isFlying ? BalloonActivityConfig.Current.GetRankAwards(rank) : [];
        IReadOnlyList<Action> holds = [];
        if (isFlying && Thing is { } balloon) balloon.spine.Skin = rank switch { 1 => "b", 2 => "c", 3 => "d", _ => "a" };
        PlayLastScene(() =>
        {
            if (awards.Count == 0) return;
            _userModel.isSettled = true;
            Tracker.Track("gotBalloonRewards", PlayerGroup, _userModel.period, $"Rank{rank}", Id);
            holds = OpenGiftView.GrantUnseen(awards, TrackGotSource.BalloonActivity, later: true);
        });
        yield return null;
        if (awards.Count > 0)
        {
            ShowGiftView(rank switch { 1 => Treasure, <= 3 => Chest, _ => Gift }, awards, holds);
            yield return null;
        }
        if (!isFlying || TakesNoLeave) yield break;
        ShowMainBox(automatic: true);
        yield return null;
    }
}

using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>
/// A race of toy cars. Whoever joins chooses one; red pieces from levels that he wins make it drive. There are gifts along the way, and at the end a cup
/// for the first.
/// </summary>
public sealed class ToyCarRacingActivityController : RaceActivityController
{
    /// <summary>What gifts come in: those along the way, numbered from 1, and the cup.</summary>
    const string Gift = "UIRewardAnimation/ToyCar", Cup = Gift + "Cup";

    const int CupLog = 3;

    readonly ToyCarRacingActivityUserModel _userModel = new();

    /// <summary>Pieces with which the player comes home.</summary>
    int _scoreLastLevel;

    protected override string SceneFile => "DailyEventToyCar";
    protected override string OpeningScene => "E_DailyEvent_RaceTrack_Start";
    protected override string ClosingScene => "E_DailyEvent_RaceTrack_" + (!HasJoined ? "NotJoined" : HasWon ? "Winner" : "NonWinner");
    protected override string ThingName => "ToyCars";

    bool HasWon => HasJoined && _userModel.IsFirst;

    public override ActivityType GetActivityType() => ActivityType.ToyCarEvent;
    public override ToyCarRacingActivityUserModel GetUserModel() => _userModel;

    protected override bool HasJoined => _userModel.carId > 0;
    public override string LvBtnPicture => HasJoined ? CarPicture : "";

    /// <summary>The player's car; the first one, until he has chosen.</summary>
    public string CarPicture => $"Events/car_{Math.Max(_userModel.carId, 1)}";

    protected override void ShowMainBox(bool automatic)
    {
        if (HasJoined) PopupPanelManager.Current?.ShowToyCarRacingActivityMainUI(automatic);
        else PopupPanelManager.Current?.ShowToyCarRacingActivityIntroUI(automatic);
    }

    /// <summary>Four others take the cars that are left, each with a face of his own.</summary>
    protected override void Start()
    {
        var faces = Enumerable.Range(1, HeadIcon.AvatarCount).Where(static face => face != User?.avataId).ToList();
        faces.RandomShuffle();
        _userModel.npcs.Clear();
        _userModel.npcs.AddRange(faces.Take(ToyCarRacingActivityUserModel.Cars - 1).Select(static face => new RaceRival { avatar = face }));
        base.Start();
        Tracker.Track("openToyCar", PlayerGroup, Id);
    }

    /// <summary>Among which rivals the player drives.</summary>
    string? PlayerGroup => ToyCarActivityConfig.Current.GetPlayerGroupConf(Math.Max(_userModel.lastDayPassedLevelCount, LastDayLevels))?.groupId;

    /// <summary>The player has chosen his car.</summary>
    public void Join(int car)
    {
        if (HasJoined || _userModel.isClosed) return;
        _userModel.carId = car;
        Changed();
        UpdateViews();
    }

    /// <summary>Everybody is where he should be at this moment, but not further than at the end of the race.</summary>
    public void RefreshNPCs()
    {
        var (opened, now) = RivalTime;
        _userModel.RefreshNPCs(opened, now, LastDayLevels);
    }

    // ---- in a level

    protected override int CountOf(LevelLog level) => level.redElementCountForCarEvent;

    protected override void AddPieces(int count)
    {
        foreach (var gift in _userModel.AddScore(count)) Tracker.Track("receiveAwarding", gift + 1, Id, PlayerGroup);
        _scoreLastLevel += count;
    }

    public override void OnLevelComplete()
    {
        base.OnLevelComplete();
        if (CountsLevel && PiecesGot > 0) Tracker.Track("gotRedPillow", PiecesGot, _userModel.score, Id);
    }

    public override bool ShowQuitPrompt(QuitSource source)
    {
        if (source == QuitSource.QuitWithoutMove || !HasPiecesToLose) return false;
        PopupPanelManager.Current?.ShowToyCarRacingLevelQuitConfirm();
        return true;
    }

    // ---- at home

    public override void CheckNoBlockMapSceneAutoShow(MapType map)
    {
        if (_scoreLastLevel > 0 && IsRunning) (ActivityEntry.Of(GetActivityType()) as ToyCarRacingActivityEntry)?.FlyPillow(_scoreLastLevel);
        _scoreLastLevel = 0;
    }

    /// <summary>A gift has been reached: the box shows how.</summary>
    public override bool CheckFinalMapSceneAutoShow(MapType map)
    {
        if (!IsRunning || map is not (MapType.House or MapType.Island) || !_userModel.awardsGotLog.Contains(ToyCarRacingActivityUserModel.Reached)) return false;
        ShowMainBox(automatic: true);
        return true;
    }

    /// <summary>Gives the next gift that the player has reached. False when there is none.</summary>
    public bool CheckSendAwards(Action seen)
    {
        var next = Array.IndexOf(_userModel.awardsGotLog, ToyCarRacingActivityUserModel.Reached);
        if (next < 0 || !IsRunning) return false;
        var awards = Take(next, "Box");
        ShowGiftView($"{Gift}{next + 1}", awards, OpenGiftView.GrantUnseen(awards, TrackGotSource.ToyCarActivity), seen);
        Changed();
        return true;
    }

    IReadOnlyList<SystemAwardItem> Take(int gift, string way)
    {
        _userModel.awardsGotLog[gift] = ToyCarRacingActivityUserModel.Got;
        if (gift == CupLog) Tracker.Track("gotTeamRewards", Id, PlayerGroup);
        else Tracker.Track("gotAwarding", gift + 1, way, Id, PlayerGroup);
        return gift == CupLog ? ToyCarActivityConfig.Current.GetTeamAwards() : ToyCarActivityConfig.Current.PersonalAwards[gift].awards;
    }

    // ---- the end

    /// <summary>The cup comes together with what the last level has brought.</summary>
    protected override IEnumerator ShowEnd()
    {
        RefreshNPCs();
        IReadOnlyList<SystemAwardItem> awards = [];
        IReadOnlyList<Action> holds = [];
        PlayLastScene(() =>
        {
            awards = TakeLastAwards();
            _userModel.isSettled |= HasWon;
            holds = OpenGiftView.GrantUnseen(awards, TrackGotSource.ToyCarActivity, later: true);
        });
        yield return null;
        if (awards.Count == 0) yield break;
        ShowGiftView(HasWon ? Cup : Gift + 3, awards, holds);
        yield return null;
    }

    List<SystemAwardItem> TakeLastAwards()
    {
        if (HasWon) _userModel.awardsGotLog[CupLog] = ToyCarRacingActivityUserModel.Reached;
        return [.. Enumerable.Range(0, _userModel.awardsGotLog.Length).Where(i => _userModel.awardsGotLog[i] == ToyCarRacingActivityUserModel.Reached).ToArray().SelectMany(gift => Take(gift, "End"))
            .GroupBy(static award => (award.type, award.subType)).Select(static alike => new SystemAwardItem(alike.Key.type, alike.Key.subType, alike.Sum(static award => award.num)))];
    }
}

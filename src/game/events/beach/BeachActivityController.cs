using WqKit;

namespace Brisklume;

/// <summary>
/// Three castles lie under the sand of a beach, and each won level of its own frees a piece of them. A lost level costs a shovel; without shovels the
/// wind covers the castle again.
/// </summary>
public sealed partial class BeachActivityController : MapActivityController
{
    public const int PERIOD_AMOUNT = 3, MAX_ENERGY_COUNT = 3;

    readonly BeachActivityUserModel _userModel = new();

    /// <summary>As it was before the level that is being played; below 0 without one.</summary>
    int _winCountBeforeLevel = -1, _energyLeftBeforeLevel = -1;

    /// <summary>A treasure that the player has already, but hasn't seen: the castle in which it was, and the counters that wait for it.</summary>
    (int Castle, IReadOnlyList<SystemAwardItem> Awards, IReadOnlyList<Action> Holds)? _treasure;

    public override ActivityType GetActivityType() => ActivityType.Summer_Event_A;
    public override BeachActivityUserModel GetUserModel() => _userModel;

    protected override void Start()
    {
        base.Start();
        Tracker.Track("openBeachParty");
    }

    static BeachActivityConfig Config => BeachActivityConfig.Current;

    public static BeachActivityController? Current => ActivityManager.Find<BeachActivityController>();

    // ---- its levels

    static bool IsBeachLevel => GameManager.Instance?.CurrLevelStatus is { IsBeachActivityLevel: true };

    int LevelsOfPeriod => Config.GetLevels(_userModel.period).Count;
    bool IsPeriodComplete => _userModel.winCount >= LevelsOfPeriod;

    /// <summary>Of all castles.</summary>
    public int GetTotalWinCount() => Enumerable.Range(0, _userModel.period).Sum(static period => Config.GetLevels(period).Count) + _userModel.winCount;

    public override int GetLevelId() => Config.GetLevels(_userModel.period)[Math.Min(_userModel.winCount, LevelsOfPeriod - 1)];

    public bool CanPlay => GetActivityStatus() == ActivityStatus.Started && _userModel.energyLeft > 0;

    public override bool GetIsShowAwardsInLevel() => IsRunning && IsBeachLevel;

    public override void UpdateStatus()
    {
        base.UpdateStatus();
        if (GetActivityStatus() == ActivityStatus.Started && ActivityManager.Instance!.GetLevelStatus(LevelGroupType.BeachActivity) == null)
            ActivityManager.Instance.AddLevelStatus(LevelGroupType.BeachActivity, GetLevelId());
    }

    /// <summary>Whoever doesn't come back from a level has lost it.</summary>
    public override void OnLevelStart()
    {
        if (!IsBeachLevel) return;
        Tracker.Track("beachChallenge", GetLevelId(), _userModel.period);
        (_winCountBeforeLevel, _energyLeftBeforeLevel, _lastLevelRes) = (_userModel.winCount, _userModel.energyLeft, LevelRes.Lost);
        _userModel.energyLeft = Math.Max(0, _userModel.energyLeft - 1);
        if (_userModel.energyLeft == 0) (_userModel.winCount, _userModel.energyRecoverStartTime) = (0, TimeUtil.GetUTCTimestamp(true));
        Changed();
    }

    /// <summary>A level that began in time still counts.</summary>
    public override void OnLevelWin()
    {
        if (!IsBeachLevel || !GiveBack(wins: 1, LevelRes.Won) || !IsPeriodComplete) return;
        var (castle, awards) = (_userModel.period, User!.Unwrap(Config.GetAwards(_userModel.period)));
        BeginNextPeriod();
        _treasure = (castle, awards, OpenGiftView.GrantUnseen(awards, TrackGotSource.BeachPartyActivity, later: true));
        Tracker.Track("gotBeachRewards", castle);
    }

    public override void OnLevelLeaveWithoutMove()
    {
        if (IsBeachLevel) GiveBack(wins: 0, LevelRes.None);
    }

    /// <summary>The level has cost nothing after all.</summary>
    bool GiveBack(int wins, LevelRes res)
    {
        if (_winCountBeforeLevel < 0) return false;
        (_userModel.winCount, _userModel.energyLeft, _lastLevelRes) = (_winCountBeforeLevel + wins, _energyLeftBeforeLevel, res);
        (_winCountBeforeLevel, _energyLeftBeforeLevel) = (-1, -1);
        Changed();
        return true;
    }

    public override bool ShowQuitPrompt(QuitSource source)
    {
        if (source == QuitSource.QuitWithoutMove || !GetIsShowAwardsInLevel()) return false;
        PopupPanelManager.Current?.ShowSummerPromptQuitLevel();
        return true;
    }

    /// <summary>A castle that is free is done with, whatever of it is still to be seen.</summary>
    void BeginNextPeriod()
    {
        if (_userModel.period == PERIOD_AMOUNT - 1) _userModel.isCompleted = true;
        else (_userModel.period, _userModel.winCount) = (_userModel.period + 1, 0);
        Changed();
    }

    // ---- shovels

    /// <summary>Seconds until they are back.</summary>
    public int EnergyRecoverTime => (int)Math.Clamp(Config.energyRecoverSec - (TimeUtil.GetUTCTimestamp(true) - _userModel.energyRecoverStartTime), 0, Config.energyRecoverSec);

    public override bool Refresh(float delta)
    {
        if (!base.Refresh(delta)) return false;
        if (Map == MapType.BeachParty) _userModel.lastAutoShowMainUITime = _userModel.lastRefreshTime;
        // Whoever sets his clock back waits half an hour at most, and not until it has caught up.
        _userModel.energyRecoverStartTime = Math.Min(_userModel.energyRecoverStartTime, TimeUtil.GetUTCTimestamp(true));
        if (_userModel.energyLeft == 0 && EnergyRecoverTime == 0) RefillEnergy("Time");
        return true;
    }

    /// <summary>Nobody buys shovels who still has one.</summary>
    public bool CanBuyEnergy => GetActivityStatus() == ActivityStatus.Started && _userModel.energyLeft == 0;

    /// <summary>False without enough coins.</summary>
    public bool BuyEnergy()
    {
        if (User is not { } user || user.Cash < Config.energyPrice) return false;
        user.ReduceCash(Config.energyPrice, UseCashSourceType.BeachActivityEnergyBuy, "-1");
        RefillEnergy("Coins");
        return true;
    }

    void RefillEnergy(string source)
    {
        _userModel.energyLeft = MAX_ENERGY_COUNT;
        Tracker.Track("gotBeachLife", MAX_ENERGY_COUNT, source, _userModel.period);
        Changed();
    }
}

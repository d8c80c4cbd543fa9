using System.Collections;
using WqKit;

namespace Brisklume;

// The level is won. It is booked at once; what is seen of it comes after.
public sealed partial class LevelController
{
    /// <summary>The congratulation waits until then.</summary>
    float _jammingTimeDelay;
    long _levelPlayTimeCount = GameManager.Instance?.CurrSceneTimeCount ?? 0;

    /// <summary>The player's already, but not in the counters before the reward screen sends them there.</summary>
    PropertyViewDelayInfo<int>? _starDelayInfo;
    readonly List<PropertyViewDelayInfo<int>> _goldDelayInfos = [];
    Routine? _saving;

    /// <summary>The coins that this level has brought.</summary>
    public int EarnedCoins { get; private set; }

    void OnLevelSucceed()
    {
        PlayStep = LevelPlayStep.JammingTime;
        GamePlayTracker.Instance.UploadGamePlayTrack(GameResult.Pass);
        DelayWin(0.3f);
        SaveLevelWinData();
        settingBar.Alive()?.OnLevelWin();
        SoundManager.PlayJammingTimeBGM();
        if (GameManager.Instance is { } game) game.GameResult = GameResult.Pass;
        TellLevelEnd(won: true);
        StartRoutine(DelayShowWin());
    }

    void DelayWin(float seconds) => _jammingTimeDelay = MathF.Max(_jammingTimeDelay, TimeCount + seconds);

    /// <summary>Whatever happens to the program from now on, the player keeps the star.</summary>
    void SaveLevelWinData()
    {
        if (GameManager.Instance is not { User: { } user } game || Status is not { } status) return;
        status.IsPass = true;
        if (!Counts) return;
        user.GetDataModel<DailyPassLevelCountUserModel>()?.OnPassLevel();
        if (status.IsMainOrBonusLevel) user.EnergyStatus.AddEnergy(1, TrackGotSource.LevelReward, false);
        if (status.type == LevelGroupType.Main)
        {
            _starDelayInfo ??= HoldBack(UserInfo.Current?.starPropertyView, 1);
            user.StarInfo.AddStar(1, TrackGotSource.PassLevel);
        }
        else if (status.type == LevelGroupType.Bonus) BonusDataManager.Instance.PassBonusLevel(levelId);
        if (status.type == LevelGroupType.Main) AdjustHelper.FirstPassLevel(levelId);
        Earn(LevelSetConfig.Current.PassLevelReward);
        ActivityManager.Instance?.OnLevelWin();
        game.SaveData();
    }

    /// <summary>The player has the coins at once, and keeps them however the program ends. Many of them are saved together.</summary>
    public void Earn(int coins, TrackGotSource source = TrackGotSource.LevelReward)
    {
        if (!Counts) return;
        EarnedCoins += coins;
        if (GameManager.Instance?.User is not { } user) return;
        if (HoldBack(UserInfo.Current?.goldPropertyView, coins) is { } heldBack) _goldDelayInfos.Add(heldBack);
        user.AddCash(coins, source);
        EventManager.ExecuteEvent(source == TrackGotSource.VideoAds ? LEVEL_WIN_GOT_COIN_AD : LEVEL_WIN_GOT_COIN, coins);
        _saving ??= After(SaveInterval, () =>
        {
            _saving = null;
            GameManager.Instance?.SaveData();
        });
    }

    const float SaveInterval = 0.5f;

    /// <summary>What the level is about, as it is told.</summary>
    int ModeCode => mode!.HasType(LevelModeType.FindMice) ? 3 : mode.HasType(LevelModeType.FindAntique) ? 2 : mode.HasType(LevelModeType.FindEnvelope) ? 1 : 0;

    static void TellLevelEnd(bool won) => Analytics.LogEvent("level_end", ("level_name", GameManager.Instance?.currLevel ?? -1), ("success", won ? 1 : 0));

    IEnumerator DelayShowWin()
    {
        levelLog.moveStepLeft = level!.moves;
        while (TimeCount < _jammingTimeDelay) yield return null;
        StopGuideActions();
        if (gridsHolder == null) OnHideCongratulationTip();
        else
        {
            PopupPanelManager.Current!.ShowCongratulationTip();
            SoundManager.YouDidIt();
        }
    }

    /// <summary>Seconds after which the bonus only finishes what it has begun.</summary>
    public const float LongestBonus = 34;

    /// <summary>The moves that are left turn into bombs.</summary>
    public void OnHideCongratulationTip()
    {
        Engine.StartRoutine(Engine.ShowGrandFinalBoom());
        After(LongestBonus, Engine.EndSoon);
        if (gridsHolder != null && !LevelRobot.IsSimulating) _tempo = StartRoutine(Quicken());
    }

    const float CalmTime = 1.5f, QuickeningTime = 4, Quick = 2.2f, Haste = 4;
    Routine? _tempo;

    /// <summary>The bonus gathers speed, and a click hurries it along: until the reward time itself runs faster.</summary>
    static IEnumerator Quicken()
    {
        var begin = Clock.UnscaledTime;
        while (Input.Touches.Count == 0)
        {
            Clock.Scale = Math.Clamp(1 + ((float)(Clock.UnscaledTime - begin) - CalmTime) / QuickeningTime, 1, Quick);
            yield return null;
        }
        Clock.Scale = Haste;
    }

    void EndHaste()
    {
        if (_tempo == null) return;
        _tempo.Stop();
        _tempo = null;
        Clock.Scale = 1;
    }

    /// <summary>Where these bombs can be placed, in any order.</summary>
    public List<CellModel> GetAvailableJammingTimeCells()
    {
        var cells = new List<CellModel>();
        foreach (var cell in new ActiveCellWalk(level?.currGrid))
            if (cell is { obstacle: null, element.isJelly: true }) cells.Add(cell);
        cells.RandomShuffle();
        return cells;
    }

    ComboAnim? _comboAnim;
    public bool IsPraising => _comboAnim.Alive() is { Object.ActiveSelf: true };

    /// <summary>Praises a long cascade. How long it takes; the congratulation waits for it.</summary>
    public float ShowCombAnim(string name)
    {
        if (currGridView == null) return 0;
        _comboAnim ??= AssetUtility.InstantiatePrefab("Level/Grid/SpineCombo")?.Get<ComboAnim>();
        if (_comboAnim.Alive() is not { } word) return 0;
        var place = praisePlace ?? gridCamera.Object;
        (word.Object.Position, word.Object.LocalScale) = (place.Position with { Z = gridCamera.Object.Position.Z }, place.LocalScale);
        var seconds = word.ShowEffect(name);
        DelayWin(seconds);
        return seconds;
    }

    /// <summary>Everything has gone off: the coins are the player's, and the rewards are shown.</summary>
    IEnumerator EndAWinningGame(float delay)
    {
        EndHaste();
        LevelSuccOrFail(LevelLogResult.Succ);
        ActivityManager.Instance?.OnLevelComplete();
        GameManager.Instance?.SaveData();
        Ended.Tell(true);
        yield return Wait.Seconds(delay);
        if (gridsHolder == null) yield break;
        SoundManager.PlayLevelWinBGM();
        RewardPanelCtrl.StartShowRewardPanel();
    }

    PropertyViewDelayInfo<int>? HoldBack(CountPropertyView? counter, int amount) =>
        gridsHolder == null ? null : counter.Alive()?.AddDelayInfo(float.MaxValue, amount, true);

    public void ReleaseStar()
    {
        if (_starDelayInfo != null) UserInfo.Current?.starPropertyView.Alive()?.RemoveDelayInfo(_starDelayInfo);
        _starDelayInfo = null;
    }

    public void ReleaseGold()
    {
        foreach (var heldBack in _goldDelayInfos) UserInfo.Current?.goldPropertyView.Alive()?.RemoveDelayInfo(heldBack);
        _goldDelayInfos.Clear();
    }

    /// <summary>The reward has the screen for itself.</summary>
    public void HideForReward()
    {
        topBar.Alive()?.Object.SetActive(false);
        board.Alive()?.SetActive(false);
        bottomBar.Alive()?.Object.SetActive(false);
        settingBar.Alive()?.Object.SetActive(false);
    }

    /// <summary>The level is over, won or not.</summary>
    public event Action<bool>? Ended;

    public RewardPanelController RewardPanelCtrl { get; } = new();

    void LevelSuccOrFail(LevelLogResult result)
    {
        UpdateLevelLogInfo(result);
        var log = levelLog;
        Tracker.Track("levelEnd", log.level, log.numProps > 0, (int)result, log.challengeCount, log.coinObtained, log.targetInfo, log.moveStepLeft, log.addFiveStep, log.initMoves, log.seedId);
        Tracker.Track("levelDetail", log.timePassed, log.bombCreated, log.bombRound, log.shuffleCount, log.failedOperation, string.Join('.', log.continuousElim), log.seedId);
        if (GameManager.Instance?.User is not { } user) return;
        user.OfflinelevelLog = null;
        ScientificRevenueManager.SendKVPMsg(ScientificRevenueManager.KV_Level, user.CurrMaxLevel);
    }

    /// <summary>Completes the log: the level has ended so.</summary>
    public void UpdateLevelLogInfo(LevelLogResult result)
    {
        levelLog.result = result;
        if (level == null || GameManager.Instance is not { } game) return;
        if (Status is { } status)
        {
            status.PlayTime += game.CurrSceneTimeCount - _levelPlayTimeCount;
            _levelPlayTimeCount = game.CurrSceneTimeCount;
            levelLog.challengeCount = status.PlayCount;
        }
        levelLog.targetInfo = string.Join(';', level.targets.Select(static t => $"{(int)t.type}.{(t.isComplete ? t.numReq : t.numElim)}.{t.numReq}"));
        levelLog.coinObtained = EarnedCoins;
        levelLog.timePassed = game.CurrSceneTimeCount;
        levelLog.moveStepLeft = Math.Max(levelLog.moveStepLeft, level.moves);
    }
}

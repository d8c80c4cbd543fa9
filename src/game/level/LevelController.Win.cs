using System.Collections;
using WqKit;

namespace Brisklume;

// The level is won. It is booked at once; what is seen of it comes after.
public sealed partial class LevelController
{
    /// <summary>The congratulation waits until then.</summary>
    float _jammingTimeDelay;
    long _levelPlayTimeCount = GameManager.Instance?.CurrSceneTimeCount ?? 0;

    void OnLevelSucceed()
    {
        PlayStep = LevelPlayStep.JammingTime;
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
        user.GetDataModel<DailyPassLevelCountUserModel>()?.OnPassLevel();
        if (status.IsMainOrBonusLevel) user.EnergyStatus.AddEnergy(1, TrackGotSource.LevelReward, false);
        status.IsPass = true;
        if (status.type == LevelGroupType.Main) user.StarInfo.AddStar(1, TrackGotSource.PassLevel);
        else if (status.type == LevelGroupType.Bonus) BonusDataManager.Instance.PassBonusLevel(levelId);
        game.SaveData();
    }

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

    /// <summary>The moves that are left turn into bombs.</summary>
    public void OnHideCongratulationTip() => Engine.StartRoutine(Engine.ShowGrandFinalBoom());

    /// <summary>Where these bombs can be placed, in any order.</summary>
    public List<CellModel> GetAvailableJammingTimeCells()
    {
        var cells = new List<CellModel>();
        foreach (var cell in new ActiveCellWalk(level?.currGrid))
            if (cell is { obstacle: null, element.isJelly: true }) cells.Add(cell);
        cells.RandomShuffle();
        return cells;
    }

    /// <summary>Praises a long cascade. How long it takes; the congratulation waits for it.</summary>
    public float ShowCombAnim(string name)
    {
        var seconds = currGridView?.ShowCombo(name) ?? 0;
        DelayWin(seconds);
        return seconds;
    }

    /// <summary>Everything has gone off: the coins are the player's, and the rewards are shown.</summary>
    IEnumerator EndAWinningGame(float delay)
    {
        var coins = topBar.Alive()?.CoinReward ?? 0;
        GameManager.Instance?.User?.AddCash(coins, TrackGotSource.LevelReward);
        EventManager.ExecuteEvent(LEVEL_WIN_GOT_COIN, coins);
        LevelSuccOrFail(LevelLogResult.Succ);
        GameManager.Instance?.SaveData();
        Ended.Tell(true);
        yield return Wait.Seconds(delay);
        if (gridsHolder == null) yield break;
        SoundManager.PlayLevelWinBGM();
        RewardPanelCtrl.StartShowRewardPanel();
    }

    /// <summary>The level is over, won or not.</summary>
    public event Action<bool>? Ended;

    public RewardPanelController RewardPanelCtrl { get; } = new();

    void LevelSuccOrFail(LevelLogResult result)
    {
        UpdateLevelLogInfo(result);
        if (GameManager.Instance?.User is { } user) user.OfflinelevelLog = null;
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
        levelLog.coinObtained = topBar.Alive()?.CoinReward ?? 0;
        levelLog.timePassed = game.CurrSceneTimeCount;
        levelLog.moveStepLeft = Math.Max(levelLog.moveStepLeft, level.moves);
    }

    /// <summary>For the makers: the level is won at once, without the bonus.</summary>
    public void CheatWin()
    {
        level!.CheatWin();
        Engine.setCheatRoundEnd();
        SaveLevelWinData();
        StartRoutine(EndAWinningGame(0));
    }
}

namespace Brisklume;

// The player leaves. Before the first move it costs nothing.
public sealed partial class LevelController
{
    const int LevelsWithoutExit = 4;

    /// <summary>The first levels are played to their end.</summary>
    public bool CanQuitLevel => GameManager.Instance?.User?.LevelStatus.Level > LevelsWithoutExit;

    /// <summary>Whether the player may leave now.</summary>
    public bool CheckQuitLevel() => level == null || CanQuitLevel && IsOperatable();

    bool CanLeaveWithoutMove => level!.moves == level.originalMoves && !levelLog.HasUsedCertainProp(PropsType.Spoon);

    /// <summary>Leaving would end a row of wins that a live event counts.</summary>
    public static bool IsStreakAtStake => ActivityManager.Instance is { } events && events.GetIsShowAwardsInLevel(ActivityType.DailyEvent_LuckyStreak)
        && events.GetController<LuckyStreakActivityController>(ActivityType.DailyEvent_LuckyStreak, false)?.GetStreakCount(true) > 0;

    public void UserChoseQuitLevel()
    {
        var boxes = PopupPanelManager.Current!;
        if (level == null) GameManager.Instance?.GotoMapScene();
        else if (!CanLeaveWithoutMove)
        {
            if (ActivityManager.Instance?.GetIsShowAwardsInLevel(ActivityType.Summer_Event_A) == true) boxes.ShowSummerPromptQuitLevel(false);
            else boxes.ShowQuitConfirmBox();
        }
        else if (IsStreakAtStake)
        {
            LuckyStreakPomptAddFive.quitSource = LuckyStreakPomptAddFive.QuitSource.QuitWithoutMove;
            boxes.ShowLuckyStreakPomptAddFive();
        }
        else ComfirmQuitGameWithoutMove();
    }

    public void ComfirmQuitGameWithoutMove()
    {
        if (Status is { IsMainOrBonusLevel: true }) GameManager.Instance?.User?.EnergyStatus.AddEnergy(1, TrackGotSource.LeaveLevelWithNoMoves, false);
        GiveBackStartProps();
        LevelSuccOrFail(LevelLogResult.QuitLevelWithoutSwap);
        GameManager.Instance?.SaveData();
        GameManager.Instance?.GotoMapScene();
    }

    /// <summary>The life is lost, and the level can be tried again.</summary>
    public void ComfirmQuitGame()
    {
        if (GameManager.Instance is { } game) game.GameResult = GameResult.Quit;
        LevelSuccOrFail(LevelLogResult.QuitLevel);
        EndLevelThenShowStartBox();
    }
}

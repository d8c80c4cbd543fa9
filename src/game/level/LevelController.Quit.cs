namespace Brisklume;

// The player leaves. Before the first move it costs nothing.
public sealed partial class LevelController
{
    const int LevelsWithoutExit = 4;

    /// <summary>The first levels are played to their end.</summary>
    public bool CanQuitLevel => GameManager.Instance?.User?.LevelStatus.Level > LevelsWithoutExit;

    /// <summary>Whether the player may leave now.</summary>
    public bool CheckQuitLevel() => level == null || CanQuitLevel && IsOperatable();

    bool CanLeaveWithoutMove => level!.costMoves == 0 && !levelLog.HasUsedCertainProp(PropsType.Spoon);

    public void UserChoseQuitLevel()
    {
        var boxes = PopupPanelManager.Current!;
        if (level == null) GameManager.Instance?.GotoMapScene();
        else if (!CanLeaveWithoutMove)
        {
            // At the beach the warning asks the question.
            if (Status is not { IsBeachActivityLevel: true } || !ActivityQuitPrompt.TryShow(QuitSource.QuitWithMove)) boxes.ShowQuitConfirmBox();
        }
        else if (!ActivityQuitPrompt.TryShow(QuitSource.QuitWithoutMove)) ComfirmQuitGameWithoutMove();
    }

    public void ComfirmQuitGameWithoutMove()
    {
        if (Status is { IsMainOrBonusLevel: true }) GameManager.Instance?.User?.EnergyStatus.AddEnergy(1, TrackGotSource.LeaveLevelWithNoMoves, false);
        GiveBackStartProps();
        LevelSuccOrFail(LevelLogResult.QuitLevelWithoutSwap);
        ActivityManager.Instance?.OnLevelLeaveWithoutMove();
        GameManager.Instance?.SaveData();
        GameManager.Instance?.GotoMapScene();
    }

    /// <summary>The life is lost, and the level can be tried again.</summary>
    public void ComfirmQuitGame()
    {
        if (GameManager.Instance is { } game) game.GameResult = GameResult.Quit;
        GamePlayTracker.Instance.UploadGamePlayTrack(GameResult.Quit);
        LevelSuccOrFail(LevelLogResult.QuitLevel);
        EndLevelThenShowStartBox();
    }
}

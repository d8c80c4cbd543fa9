namespace Brisklume;

// The player leaves. Before the first move it costs nothing.
public sealed partial class LevelController
{
    const int LevelsWithoutExit = 4;

    /// <summary>The first levels are played to their end.</summary>
    public bool CanQuitLevel => GameManager.Instance?.User?.LevelStatus.Level > LevelsWithoutExit;

    /// <summary>Whether the player may leave now.</summary>
    public bool CheckQuitLevel() => level == null || CanQuitLevel && IsOperatable();

    /// <summary>The player has done nothing yet, and nothing is decided.</summary>
    public bool IsUntouched => level is { costMoves: 0, isComplete: false } && !levelLog.HasUsedCertainProp(PropsType.Spoon);

    public void UserChoseQuitLevel()
    {
        var boxes = PopupPanelManager.Current!;
        if (level == null) GameManager.Instance?.GotoMapScene();
        else if (!IsUntouched)
        {
            // At the beach the warning asks the question.
            if (Status is not { IsBeachActivityLevel: true } || !ActivityQuitPrompt.TryShow(QuitSource.QuitWithMove)) boxes.ShowQuitConfirmBox();
        }
        else if (!ActivityQuitPrompt.TryShow(QuitSource.QuitWithoutMove)) ComfirmQuitGameWithoutMove();
    }

    public void ComfirmQuitGameWithoutMove()
    {
        GiveBack(this);
        LevelSuccOrFail(LevelLogResult.QuitLevelWithoutSwap);
        GameManager.Instance?.SaveData();
        GameManager.Instance?.GotoMapScene();
    }

    /// <summary>What the way into the level has cost.</summary>
    /// <param name="level">None while it is still being loaded.</param>
    public static void GiveBack(LevelController? level)
    {
        if (Status is { IsMainOrBonusLevel: true }) GameManager.Instance?.User?.EnergyStatus.AddEnergy(1, TrackGotSource.LeaveLevelWithNoMoves, false);
        level?.GiveBackStartProps();
        ActivityManager.Instance?.OnLevelLeaveWithoutMove();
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

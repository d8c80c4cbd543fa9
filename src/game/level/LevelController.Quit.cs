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

    public void UserChoseQuitLevel()
    {
        if (level == null) GameManager.Instance?.GotoMapScene();
        else if (CanLeaveWithoutMove) ComfirmQuitGameWithoutMove();
        else PopupPanelManager.Current!.ShowQuitConfirmBox();
    }

    public void ComfirmQuitGameWithoutMove()
    {
        if (Status is { IsMainOrBonusLevel: true }) GameManager.Instance?.User?.EnergyStatus.AddEnergy(1, TrackGotSource.LeaveLevelWithNoMoves, false);
        LevelSuccOrFail(LevelLogResult.QuitLevelWithoutSwap);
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

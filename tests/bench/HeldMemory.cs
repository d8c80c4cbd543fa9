using Brisklume;
using Brisklume.Desktop;

/// <summary>What the program takes while somebody plays, with its window and all pictures that are shown.</summary>
static class HeldMemory
{
    [Figure]
    static void AfterTenLevels()
    {
        if (!Figures.IsAlone)
        {
            Console.Write(Figures.MeasureAlone(nameof(HeldMemory)));
            return;
        }
        var window = Figures.Window;
        Assets.ReadsAhead = true;
        using var game = new RunningGame();
        Play(300);
        var atHome = Environment.WorkingSet;
        for (var level = 1; level <= 10; level++)
        {
            GameManager.Instance!.User!.LevelStatus.Reset(level);
            GameManager.Instance.GotoLevelScene(level);
            game.Until(static () => LevelController.current != null && !GameManager.Instance.HasLoadingScene);
            Play(600);
            GameManager.Instance.GotoMapScene();
            game.Until(static () => GameManager.Instance.IsActiveMapScene);
            Play(300);
        }
        Figures.AtMost(600, atHome / 1e6, "MB", "the program at home");
        Figures.AtMost(700, Environment.WorkingSet / 1e6, "MB", "the same after ten levels");

        void Play(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                game.Frame();
                if (i % 10 != 0) continue;
                Screen.Shoot(MainWindow.StartWidth, MainWindow.StartHeight);
                window.GraphicsDevice.Present();
            }
        }
    }
}

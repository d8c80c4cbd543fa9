using Brisklume;
using Stage;

/// <summary>Levels as players see them, with all that stands around the board.</summary>
static class Levels
{
    static LevelController Level => LevelController.current!;

    /// <summary>A player who has got this far opens a level.</summary>
    static void Open(Page page, int level)
    {
        page.Camera.Object.DestroyNow();
        Boot.Start();
        for (var i = 0; i < 300 && !Launcher.active; i++) page.Pass(0.1);
        var game = GameManager.Instance!;
        game.GotoMapScene();
        page.Pass(2);
        game.User!.LevelStatus.Reset(level);
        game.GotoLevelScene(level);
        for (var i = 0; i < 100 && game.HasLoadingScene; i++) page.Pass(0.1);
    }

    static void Play(Page page, int level)
    {
        Open(page, level);
        page.Pass(2.2);
        page.Shoot("goals");
        page.Pass(4);
        page.Shoot("play");
    }

    [Page(Width = 1920, Height = 1080)]
    static void LevelWide(Page page) => Play(page, 12);

    [Page(Width = 1080, Height = 1920)]
    static void LevelUpright(Page page) => Play(page, 12);
}

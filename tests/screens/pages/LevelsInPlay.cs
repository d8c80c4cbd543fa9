using Brisklume;
using Stage;

/// <summary>A level in its scene, from the look at its targets on: LEVELS=36 dotnet run --project tests/screens -- LevelInPlay.</summary>
static class LevelsInPlay
{
    [Page(Width = 1000, Height = 1200)]
    static void LevelInPlay(Page page)
    {
        var level = int.Parse((Environment.GetEnvironmentVariable("LEVELS") ?? "4").Split('-')[0]);
        Levels.Open(page, level);
        page.Film("opens", 9, 5, 3);
        page.Pass(1);
        var controller = LevelController.current!;
        for (var move = 1; move <= 4; move++)
        {
            for (var i = 0; i < 100 && !controller.IsOperatable(checkRobot: false); i++) page.Pass(0.1);
            if (controller.level!.isComplete) break;
            LevelRobot.DoSimSwap(controller);
            page.Film($"move{move}", 9, 2.4, 3);
        }
    }
}

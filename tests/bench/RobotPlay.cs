/*
 * Lets the robot play levels 1 to 10 without a view and compares the seconds played with the real
 * time taken, the loading of seeds included.
 */
using System.Diagnostics;
using Brisklume;

static class RobotPlay
{
    [Figure]
    static void Level()
    {
        LevelJudge.Prepare();
        var (seconds, start) = (0f, Stopwatch.GetTimestamp());
        for (var level = 1; level <= 10; level++)
        {
            // Has to come first, since LevelPlay.Of asks for a seed of this level.
            LoadingScene.LoadLevelSeeds(level);
            seconds += LevelPlay.Of(GameConfig.Instance!.GetLevel(level)!, static controller => () => LevelRobot.DoSimSwap(controller)).Seconds;
        }
        Figures.AtLeast(200, seconds / Stopwatch.GetElapsedTime(start).TotalSeconds, "x", "headless play of a level by the robot, compared with real time");
    }
}

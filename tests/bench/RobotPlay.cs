static class RobotPlay
{
    [Figure]
    static void Level() => Figures.Owed("at least 200 x", "headless play of a level by the robot, compared with real time", "there is no robot yet");
}

/*
 * Both switches are fixed at false, and no state is kept.
 */
namespace Brisklume;

[Unbuilt("the robot that plays levels")]
public static class LevelRobot
{
    public static bool IsSimulating => false;
    public static bool simNextLevel => false;
}

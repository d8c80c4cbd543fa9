namespace Brisklume;

[Unbuilt("the question before a level of the beach party is left")]
public static class SummerPromptQuitLevel
{
    public static bool quitLevelFail { get; set; }
}

[Unbuilt("the warning that a row of wins will end")]
public static class LuckyStreakPomptAddFive
{
    public enum QuitSource { QuitWithMove, QuitWithoutMove, GameFailedQuit }

    /// <summary>What the player was about to do.</summary>
    public static QuitSource quitSource { get; set; }
}

[Unbuilt("the warning that the points of a race will be lost")]
public static class ToyCarRacingLevelQuitConfirm
{
    public enum QuitSource { QuitWithMove, GameFailedQuit }

    /// <summary>What the player was about to do.</summary>
    public static QuitSource quitSource { get; set; }
}

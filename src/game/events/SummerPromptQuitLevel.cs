/*
 * Holds one shared flag, false at first, kept until somebody sets it.
 */
namespace Brisklume;

[Unbuilt("the question before a level of the beach party is left")]
public static class SummerPromptQuitLevel
{
    public static bool quitLevelFail { get; set; }
}

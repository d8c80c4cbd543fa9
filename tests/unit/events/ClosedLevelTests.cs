/*
 * Quits the program at a named moment of a level, starts it again and compares lives, boosters and
 * streak with what that moment should have cost. The theory looks the moment up in Moments and
 * runs its action between Play and Runner.Quit. Restart then launches anew from what was saved, so
 * a change that lived only in memory would show up as a wrong number.
 */
using Brisklume;

namespace EventTests;

/// <summary>The program is closed in the middle of a level, by whatever the desktop has for that.</summary>
public sealed class ClosedLevelTests : EventTest
{
    const ActivityType Type = ActivityType.DailyEvent_LuckyStreak;

    /// <summary>
    /// The keys are the strings of the InlineData rows; a row whose moment is missing here fails
    /// with a KeyNotFoundException.
    /// </summary>
    static readonly Dictionary<string, Action> Moments = new()
    {
        ["on the way there"] = static () => Runner.Advance(0.2),
        ["loading"] = static () => Until(static () => Scenes.Find("LoadingScene") != null),
        ["before the goals go"] = static () => Until(static () => !Game.HasLoadingScene && LevelController.current != null),
        ["before a move"] = UntilLevelBegins,
        ["left"] = () =>
        {
            UntilLevelBegins();
            LevelController.current!.ComfirmQuitGameWithoutMove();
        },
        ["after a move"] = Move,
        ["on the way into the next try"] = () =>
        {
            Move();
            LevelController.current!.ComfirmQuitGame();
            // A second try is started but quit before its first move. Its row expects the same 3,
            // 2, 0 as "after a move", so only the first try has been paid for.
            Play();
            Runner.Advance(0.2);
        },
        ["won"] = static () =>
        {
            UntilLevelBegins();
            LevelController.current!.level!.CheatWin();
            Move();
            Until(static () => LevelController.current!.PlayStep == LevelPlayStep.JammingTime);
        },
    };

    static void Play()
    {
        Until(static () => LevelStart.Current is { IsShowingOrHiding: false, Object.Active: true });
        LevelStart.Current!.OnPlay();
    }

    static void Move()
    {
        UntilLevelBegins();
        LevelRobot.DoSimSwap(LevelController.current!);
        Runner.Advance(0.5);
    }

    /// <summary>Before the first move nothing is lost; from then on what the level has cost stays paid, however often he closes the game.</summary>
    [Theory]
    [InlineData("on the way there", 4, 3, 2)]
    [InlineData("loading", 4, 3, 2)]
    [InlineData("before the goals go", 4, 3, 2)]
    [InlineData("before a move", 4, 3, 2)]
    [InlineData("left", 4, 3, 0)]
    [InlineData("after a move", 3, 2, 0)]
    [InlineData("on the way into the next try", 3, 2, 0)]
    [InlineData("won", 4, 2, 3)]
    public void It_costs_what_leaving_the_level_would(string moment, int lives, int boosters, int row)
    {
        EnterMapDuring(Type);
        WatchAll();
        // With a streak of 2, a row of 2 means nothing happened, 0 that the level counts as lost,
        // and 3 that it counts as won. A win keeps all 4 lives but still uses up the booster.
        Events.GetUserModel<LuckyStreakActivityUserModel>(Type)!.streakCount = 2;
        User.EnergyStatus.Energy = 4;
        PopupPanelManager.Current!.ShowStartBox(30, PopupPanelWayType.Normal, ShowStartBoxReason.otherReason);
        Until(static () => LevelStart.Current is { IsShowingOrHiding: false });
        Game.AddSelectedStatrProp(StartPropType.ColorBomb, 1);
        Play();
        Moments[moment]();
        Runner.Quit();

        Restart(Type);
        Assert.Equal((lives, boosters, row), (User.EnergyStatus.Energy, User.GetStartProp(StartPropType.ColorBomb), Events.GetUserModel<LuckyStreakActivityUserModel>(Type)!.streakCount));
        Assert.Empty(Errors);
    }
}

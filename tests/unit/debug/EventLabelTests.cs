/*
 * Presses a cheat label while its event is on, lets the game run on, and reads the number back
 * from that event's user model. Each case names the event type, the label, the typed argument and
 * the number that must stand there afterwards.
 */
using Brisklume;

namespace DebugTests;

/// <summary>What labels do to live events that are on.</summary>
public sealed class EventLabelTests : EventTests.EventTest
{
    /// <summary>
    /// First throws when no label has that name, so a renamed label fails here.
    /// </summary>
    static string? Press(string label, string argument) => CheatPanel.Labels.First(known => known.Name == label).Press(argument);

    [Theory]
    [InlineData(ActivityType.DailyEvent_Ducks, "Add Found Ducks", "7", 7)]
    [InlineData(ActivityType.DailyEvent_Balloon_A, "Balloon Add Bomb", "9", 9)]
    [InlineData(ActivityType.DailyEvent_LuckyStreak, "Streak Set Count", "4", 4)]
    [InlineData(ActivityType.ToyCarEvent, "Add Toy Car Score", "12", 12)]
    public void The_event_goes_on_from_there(ActivityType type, string label, string argument, int reached)
    {
        EnterMapDuring(type);
        WatchAll();
        Assert.Null(Press(label, argument));
        Runner.Advance(2);
        // A model of another type gives -1, which no case expects, so a new event needs its own
        // arm.
        Assert.Equal(reached, Events.GetController(type, false)!.GetUserModel() switch
        {
            FindDucksActivityUserModel ducks => ducks.ducksCount,
            BalloonActivityUserModel balloon => balloon.bombCount,
            LuckyStreakActivityUserModel horse => horse.streakCount,
            ToyCarRacingActivityUserModel cars => cars.score,
            _ => -1,
        });
        Assert.Equal([], Errors);
    }
}

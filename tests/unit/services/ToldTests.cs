/*
 * Plays through a first start, a cutscene, errors and a level, then compares the events written
 * with one expected text. Order and values both count, so a new event among the watched ones or a
 * changed value fails the test. Values that depend on the machine are left out of the comparison.
 */
using Brisklume;

namespace ServiceTests;

/// <summary>What is written down of a first evening.</summary>
public sealed class ToldTests : StartupTests.LaunchTest
{
    static readonly string[] Watched = ["install", "device_info", "play", "userStatus", "TrackDebugASTC", "techLog", "crash_report", "TrackAddFiveDetail", "endCutscene"];

    /// <summary>
    /// A method of its own, because the report names the class and method that threw.
    /// </summary>
    static void Fail() => throw new InvalidOperationException("No wood");

    [Fact]
    public void What_happens_is_told_with_its_values_in_their_order()
    {
        GraphicsCard.Current = new("Card", "GL", 512, 4096, 460, [1, 2, 3, 4, 5, 7, 10, 11]);
        EnterMap();
        var scene = CutsceneManager.Current!.Play("E_LivingRoomCandle", CutsceneStartType.Event)!;
        Runner.Advance(1.25);
        scene.Skip();
        // Both errors happen twice, but each appears once in the expected text: a repetition is
        // not told again.
        for (var i = 0; i < 2; i++)
        {
            Log.Error("A board is missing");
            try { Fail(); }
            catch (InvalidOperationException e) { Log.Error("Building", e); }
            Runner.Advance(2);
        }
        Game.GotoLevelScene(3);
        UntilLevelBegins();
        var level = LevelController.current!;
        // With 2 moves left, buying 5 makes 7, and the swap that follows leaves 6; these are the
        // numbers in the last two lines expected.
        level.level!.moves = 2;
        level.OnConfirmAddFive(new(1, 900, 5, []));
        LevelRobot.DoSimSwap(level);
        Until(() => level.IsOperatable());
        Runner.Quit();
        Assert.Equal("""
            install 3=0 4=01:00:00
            device_info 4=Card 5=512 6=GL 7=1-5|7|A-2 8=4096|460
            TrackDebugASTC 1=True 2=512 3=False
            userStatus 1=False 2=0
            play 1=0
            play 1=1
            endCutscene 1=E_LivingRoomCandle 2=1 3=1.25 4=1.25
            techLog 1=A board is missing
            crash_report 1=Exception 2=ServiceTests.ToldTests 3=Fail 4=Building: InvalidOperationException: No wood
            TrackAddFiveDetail 1=Buy 2=2 3=7
            TrackAddFiveDetail 1=UseOneStep 2=7 3=6
            """, string.Join('\n', Written().Where(static e => Watched.Contains(e.GetString("action", ""))).Select(static e =>
                e["action"] + string.Concat(Enumerable.Range(1, 9).Where(i => e.Get($"v{i}") != null && !IsOfThisMachine($"{e["action"]}{i}")).Select(i => $" {i}={e[$"v{i}"]}")))));

        // The action and the number of its value are joined for this, so "install2" means v2 of
        // install.
        static bool IsOfThisMachine(string value) => value is "install2" or "device_info2" or "device_info3";
    }
}

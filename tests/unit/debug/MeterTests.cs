/*
 * Feeds frame times to the two frame rate meters and checks the numbers they tell, then checks
 * that failures reach a maker's screen. The tests with made-up times call Count directly, so their
 * results don't depend on the machine.
 */
using Brisklume;
using WqKit;

namespace DebugTests;

public sealed class MeterTests : MakersTest
{
    [Fact]
    public void A_record_counts_the_slow_pictures_of_a_scene()
    {
        var meter = new SceneObject("Meter").Add<FPSHelper>();
        var told = "";
        void Tell(string scene) => told += $"{scene} {meter.EventFrameCount} {meter.EventTimeCount:0} {meter.EventWarnFPSCount} {meter.EventErrorFPSCount} {meter.EventAverageFPS:0.0};";
        EventManager.RegisterEvent<string>(FPSHelper.EVENT_RECORD_FINISH, Tell);
        meter.StartEventRecord("A");
        // 120 pictures of 1/30 second make 4 seconds at 30 a second: each counts as a warning,
        // none as an error.
        for (var i = 0; i < 120; i++) meter.Count(1 / 30f);
        // A picture that took no time is left out; otherwise there would be 121.
        meter.Count(0);
        // Beginning B finishes A and tells its record.
        meter.StartEventRecord("B");
        // One picture of 2 seconds is a rate of 0.5, which counts as a warning and an error.
        meter.Count(2);
        meter.EndEventRecord();
        // Nothing is being recorded any more, so this tells nothing.
        meter.EndEventRecord();
        EventManager.UnregisterEvent<string>(FPSHelper.EVENT_RECORD_FINISH, Tell);
        Assert.Equal("A 120 4 120 0 30.0;B 1 2 1 1 0.5;", told);
        Assert.Equal((0.5f, 30f), (meter.CacheMinFPS, MathF.Round(meter.CacheMaxFPS)));
    }

    [Fact]
    public void Players_tell_how_fast_each_scene_was()
    {
        EnterMap();
        Painter.Paint(Camera.Main!, new());
        FPSHelper.Instance!.StartEventRecord("MapScene");
        for (var i = 0; i < 3; i++)
        {
            Step();
            Painter.Paint(Camera.Main!, new());
        }
        Game.GotoLevelScene(1);
        Painter.Paint(Camera.Main!, new());
        Runner.Advance(11);
        Assert.Equal("fps MapScene 60.00", Written().Select(static told => $"{told["action"]} {told["v1"]} {told["v2"]}").Last(static told => told.StartsWith("fps")));
    }

    /// <summary>Until there are enough pictures, those that are missing count as 0.</summary>
    [Fact]
    public void The_real_clock_tells_the_lowest_and_the_highest_rate()
    {
        var tool = new SceneObject("Meter").Add<FpsTool>();
        tool.disPlayLabel = new SceneObject("Text").Add<Text>();
        tool.frameRange = 3;
        var told = "";
        foreach (var rate in new[] { 60, 30, 90, 400 })
        {
            // Slightly longer than the exact time, so that cutting to whole numbers surely gives
            // 59, 29, 89 and 399. With a range of 3 the averages are 59/3 = 19, 88/3 = 29, 177/3 =
            // 59 and, once 59 has dropped out, 517/3 = 172. The label stops at 99.
            tool.Count(1.0001 / rate);
            tool.Count(0);
            Step();
            told += $"{tool.LowestFPS} {tool.AverageFPS} {tool.HighestFPS} {tool.disPlayLabel.Content}, ";
        }
        Assert.Equal("0 19 59 19, 0 29 59 29, 29 59 89 59, 29 172 399 99, ", told);
    }

    [Fact]
    public void A_maker_sees_each_failure_once()
    {
        LetIn();
        Launch();
        static ErrorBox[] Boxes() => [.. Scenes.Active!.Roots.Select(static root => root.Get<ErrorBox>()).OfType<ErrorBox>()];
        var failure = Record.Exception(static () => int.Parse("no"))!;
        for (var i = 0; i < 2; i++)
        {
            // Logged from another thread; the box appears only when the game steps on.
            var elsewhere = new Thread(() => Log.Error("Failed", failure));
            elsewhere.Start();
            elsewhere.Join();
            Step(2);
            // The first box is hidden, so an empty second round means that the same failure isn't
            // shown again.
            if (i == 0) Assert.Single(Boxes()).Hide();
            else Assert.Empty(Boxes());
            Step();
        }
        // Without an exception there is no box.
        Log.Error("without a place");
        Step(2);
        Assert.Empty(Boxes());
    }
}

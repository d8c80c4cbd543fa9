/*
 * Starts four actions on each of 1,250 sprites, times the steps and then counts what 600 further
 * ones allocate.
 */
using System.Diagnostics;
using WqKit;

static class RunningActions
{
    [Figure]
    static void FiveThousand()
    {
        for (var i = 0; i < 1250; i++)
        {
            var o = new SceneObject("o");
            o.Add<Sprite>().Picture = Picture.White;
            // Durations of 500 and more keep all 5,000 going far beyond the ten seconds of the 600
            // counted frames; the delay of 1 only leads into a long spawn.
            o.RunAction(new WqMoveBy(1000, Vector3.One));
            o.RunAction(new WqRepeat(new WqSequence(new WqEaseSineInOut(new WqScaleTo(500, 2)), new WqScaleTo(500, 1)), 5));
            o.RunActions(new WqDelayTime(1), new WqSpawn(new WqRotateTo(1000, 0, 0, 90), new WqFadeTo(1000, 0)), new WqCallFunc());
            o.RunAction(new WqEaseInOut(new WqJumpBy(1000, Vector3.UnitX, 1, 5), 2));
        }
        var time = Figures.Steady(static () =>
        {
            var start = Stopwatch.GetTimestamp();
            Runner.Step();
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        });
        // Read only after the timing, so that what the first steps allocate doesn't count. It
        // covers this thread alone.
        var memory = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 600; i++) Runner.Step();
        memory = GC.GetAllocatedBytesForCurrentThread() - memory;
        Figures.AtMost(1, time, "ms", "5,000 actions that run at once, in each frame");
        Figures.AtMost(0, memory, "B", "what they allocate in 600 frames");
    }
}

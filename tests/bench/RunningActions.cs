using System.Diagnostics;
using WqKit;

/// <summary>5,000 actions that run at once; to reach: at most 1 ms a frame, no memory.</summary>
static class RunningActions
{
    public static void Run()
    {
        for (var i = 0; i < 1250; i++)
        {
            var o = new SceneObject("o");
            o.Add<Sprite>().Picture = Picture.White;
            o.RunAction(new WqMoveBy(1000, Vector3.One));
            o.RunAction(new WqRepeat(new WqSequence(new WqEaseSineInOut(new WqScaleTo(500, 2)), new WqScaleTo(500, 1)), 5));
            o.RunActions(new WqDelayTime(1), new WqSpawn(new WqRotateTo(1000, 0, 0, 90), new WqFadeTo(1000, 0)), new WqCallFunc());
            o.RunAction(new WqEaseInOut(new WqJumpBy(1000, Vector3.UnitX, 1, 5), 2));
        }
        for (var round = 0; round < 6; round++)
        {
            var memory = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < 600; i++) Runner.Step();
            var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds / 600;
            Console.WriteLine($"5,000 actions: {time:0.000} ms a frame, {GC.GetAllocatedBytesForCurrentThread() - memory} bytes in 600 frames");
        }
    }
}

/*
 * Lays 3,000 turned boxes in a grid, takes every fiftieth as a walker, and times steps after which
 * each walker moves a little and casts a ray through its place.
 */
using System.Diagnostics;

static class ManyColliders
{
    /// <summary>A map full of order tags and things to tap, on which walkers ask each step what lies below them.</summary>
    [Figure]
    static void TriggersAndRays()
    {
        var walkers = new List<SceneObject>();
        for (var i = 0; i < 3000; i++)
        {
            // Sixty columns, fifty rows and seven depths: thing 125 lies at x -25, y -23, z 6.
            var o = new SceneObject("thing") { LocalPosition = new(i % 60 - 30, i / 60 - 25, i % 7), LocalAngles = new(0, 0, i) };
            var box = o.Add<BoxCollider>();
            (box.Size, box.Trigger) = (new(1, 1, i % 2), i % 100 == 0);
            if (i % 50 == 0) walkers.Add(o);
        }
        Figures.AtMost(1, Figures.Steady(Step), "ms", "3,000 colliders, 30 of them triggers, and 60 rays in a step");

        double Step()
        {
            var start = Stopwatch.GetTimestamp();
            Runner.Step();
            foreach (var walker in walkers)
            {
                // The sign changes with the frame, so walkers move each step without drifting
                // away. The ray begins 20 before them and is 40 long, past all seven depths.
                walker.LocalPosition += new Vector3(Clock.Frame % 2 == 0 ? 0.1f : -0.1f, 0, 0);
                Colliders.Ray(walker.Position - new Vector3(0, 0, 20), Vector3.UnitZ, 40);
            }
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
    }
}

/*
 * Fills a stage with twenty looping particle sources, then times frames in which all of them are
 * stepped and painted into one reused draw list.
 */
using System.Diagnostics;

static class LiveParticles
{
    /// <summary>
    /// With a rate of 100 and a life of 1 for each source, twenty of them settle at about 2,000
    /// live particles.
    /// </summary>
    const int Sources = 20;

    /// <summary>As many as the wildest moment of a level: fifty bursts and the tails of all that flies.</summary>
    [Figure]
    static void StepAndPaint()
    {
        var all = new List<Particles>();
        for (var i = 0; i < Sources; i++)
        {
            var particles = new SceneObject("source").Add<Particles>();
            (particles.Loop, particles.Rate, particles.Life, particles.Speed, particles.Drag) = (true, 100, new(1), new(100, 300), 3);
            (particles.Gravity, particles.Size, particles.Spin, particles.Ahead) = (new(0, -500), new(10, 40), new(-90, 90), i % 2 == 0);
            (particles.Sizes, particles.Alphas) = (Curve.Linear(0, 1, 1, 0), Curve.Linear(0, 1, 1, 0));
            particles.Pictures.Add(Picture.White);
            all.Add(particles);
        }
        var camera = new SceneObject("camera").Add<Camera>();
        var list = new DrawList();
        // The count is taken after the measuring, since arguments are evaluated in order, and is
        // rounded to the nearest hundred: 1,980 becomes 2,030 / 100 * 100 = 2,000.
        Figures.AtMost(0.5, Figures.Steady(Frame), "ms", $"{(all.Sum(p => p.Count) + 50) / 100 * 100:#,0} live particles: step, sort and build the draw list");

        double Frame()
        {
            var start = Stopwatch.GetTimestamp();
            Runner.Step();
            Painter.Paint(camera, list);
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
    }
}

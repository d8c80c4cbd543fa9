/*
 * Puts 10,000 sprites on the stage, each with a Mover that changes its place in every step, and
 * times the step together with painting into one reused draw list.
 */
using System.Diagnostics;

static class MovingSprites
{
    /// <summary>Flies to and fro. It reckons little, since the stage is what is measured.</summary>
    public sealed class Mover : Component
    {
        Vector3 _way;

        /// <summary>
        /// One random vector is both start and speed, so each flies on a line through the centre.
        /// </summary>
        protected override void OnStart() => Object.LocalPosition = _way = new Vector3(Rng.Value, Rng.Value, Rng.Value) * 6 - new Vector3(3);

        protected override void OnUpdate()
        {
            var next = Object.LocalPosition + _way * Clock.Delta;
            // Turns once it is more than 10 from the centre; comparing squares spares the root.
            if (next.LengthSquared() > 100) _way = -_way;
            Object.LocalPosition = next;
        }
    }

    [Figure]
    static void StepAndPaint()
    {
        for (var i = 0; i < 10_000; i++)
        {
            var o = new SceneObject("sprite");
            o.Add<Sprite>().Picture = Picture.White;
            o.Add<Mover>();
        }
        var camera = new SceneObject("camera").Add<Camera>();
        var list = new DrawList();
        Figures.AtMost(2, Figures.Steady(Frame), "ms", "10,000 moving sprites: step, sort and build the draw list");

        double Frame()
        {
            var start = Stopwatch.GetTimestamp();
            Runner.Step();
            Painter.Paint(camera, list);
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
    }
}

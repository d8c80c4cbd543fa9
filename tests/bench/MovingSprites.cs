using System.Diagnostics;

static class MovingSprites
{
    public sealed class Mover : Component
    {
        public float phase;

        protected override void OnUpdate()
        {
            phase += Clock.Delta;
            Object.LocalPosition = new(phase % 20, MathF.Sin(phase), phase % 7);
        }
    }

    [Figure]
    static void StepAndPaint()
    {
        for (var i = 0; i < 10_000; i++)
        {
            var o = new SceneObject("sprite");
            o.Add<Sprite>().Picture = Picture.White;
            o.Add<Mover>().phase = i;
        }
        var camera = new SceneObject("camera").Add<Camera>();
        var list = new DrawList();
        for (var i = 0; i < 300; i++) Frame();
        Figures.AtMost(2, Figures.Median(600, Frame), "ms", "10,000 moving sprites: step, sort and build the draw list");

        double Frame()
        {
            var start = Stopwatch.GetTimestamp();
            Runner.Step();
            Painter.Paint(camera, list);
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
    }
}

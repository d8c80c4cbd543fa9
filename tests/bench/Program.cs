using System.Diagnostics;

if (args is ["actions"])
{
    RunningActions.Run();
    return;
}
if (args is ["json"])
{
    JsonSpeed.Run();
    return;
}

for (var i = 0; i < 10_000; i++)
{
    var o = new SceneObject("s");
    o.Add<Sprite>().Picture = Picture.White;
    o.Add<Mover>().phase = i;
}
var camera = new SceneObject("camera").Add<Camera>();
var list = new DrawList();
for (var round = 0; round < 8; round++)
{
    var memory = GC.GetAllocatedBytesForCurrentThread();
    var (step, paint) = (0L, 0L);
    for (var i = 0; i < 300; i++)
    {
        var a = Stopwatch.GetTimestamp();
        Runner.Step();
        var b = Stopwatch.GetTimestamp();
        Painter.Paint(camera, list);
        step += b - a;
        paint += Stopwatch.GetTimestamp() - b;
    }
    Console.WriteLine($"step {step / 3e8 * 1e0:0.000} ms, paint {paint / 3e8:0.000} ms, {GC.GetAllocatedBytesForCurrentThread() - memory} bytes, {list.Batches.Length} batches");
}

sealed class Mover : Component
{
    public float phase;
    protected override void OnUpdate()
    {
        phase += Clock.Delta;
        Object.LocalPosition = new(phase % 20, MathF.Sin(phase), phase % 7);
    }
}

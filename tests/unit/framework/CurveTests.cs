/*
 * Checks how curve runs move, scale and fade an object as frames pass. Most tests set up a run
 * through Run, let time go by with Step, sixty steps to the second, and compare the shared object
 * _o with values worked out by hand. The callbacks write to _log, whose order and content tell an
 * end from an interruption. The last two tests get their runs from the manager and from the pool
 * instead.
 */
using Brisklume;
using WqKit;

namespace FrameworkTests;

public class CurveTests : StageTest
{
    readonly SceneObject _o;
    readonly List<string> _log = [];

    public CurveTests() => _o = new("o") { LocalPosition = new(1, 1, 0), LocalScale = new(2, 2, 2) };

    /// <summary>A run on the object along a line over one second, which writes down how it ended.</summary>
    CurveTemplate Run(Action<CurveTemplate>? change = null)
    {
        var run = new SceneObject("run").Add<CurveTemplate>();
        run.target = _o;
        run.animX = Curve.Linear(0, 0, 1, 1);
        run.endCallBack = () => _log.Add("end");
        run.interruptCallBack = () => _log.Add("interrupted");
        run.info.distanceX = 10;
        // The change comes after the defaults and before isExecute, so a test can override any
        // setting, or add to a callback with +=, and the run still starts with its final values.
        change?.Invoke(run);
        run.isExecute = true;
        return run;
    }

    static void Near(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 1e-3f, $"{expected} {actual}");

    [Fact]
    public void A_run_waits_plays_ends_and_goes()
    {
        // Half a second of waiting and half a second of playing. After 45 steps the run is
        // halfway: x is 1 + 10 / 2 = 6, and the scale curve from 1 to 3 stands at 2, which takes y
        // from 2 to 4.
        var run = Run(r => (r.info.delay, r.info.duration, r.animScaleY) = (0.5f, 0.5f, Curve.Linear(0, 1, 1, 3)));
        Assert.Equal(1, run.Length);
        Step(30);
        Near(new(1, 1, 0), _o.LocalPosition);
        Step(15);
        Near(new(6, 1, 0), _o.LocalPosition);
        Near(new(2, 4, 2), _o.LocalScale);
        Step(16);
        Near(new(11, 1, 0), _o.LocalPosition);
        Assert.Equal(["end"], _log);
        // The variable still holds its reference, so this passes because a destroyed component
        // compares equal to null.
        Assert.True(run == null);
    }

    [Theory]
    [InlineData(13 / 60f, 31 / 60f), InlineData(0.09f, 0.61f)]
    public void However_the_frames_add_up_an_end_is_no_interruption(float delay, float duration)
    {
        // The frames have to add up to delay and duration in floats, 44 and 42 frames here, and a
        // small rounding error must not turn the end into an interruption.
        Run(r => (r.info.delay, r.info.duration) = (delay, duration));
        Step(60);
        Assert.Equal(["end"], _log);
    }

    [Fact]
    public void Stopped_early_looping_or_without_its_target_it_is_interrupted()
    {
        // Three ways to be interrupted, one log entry for each: stopped right after the start,
        // stopped while looping, and robbed of the target.
        Run(r => r.info.autoDestroy = false).isExecute = false;
        var loop = Run(r => r.info.loop = true);
        Step(90);
        // Ninety steps are one and a half passes. The second pass starts from the object's first
        // place again, so x is 1 + 5, and passing from one round to the next logs no end.
        Near(new(6, 1, 0), _o.LocalPosition);
        loop.isExecute = false;
        Run();
        _o.DestroyNow();
        Step();
        Assert.Equal(["interrupted", "interrupted", "interrupted"], _log);
    }

    [Fact]
    public void Whoever_hears_of_the_end_may_start_it_again()
    {
        var left = 1;
        CurveTemplate run = null!;
        // The lambda captures the variable, not its value, so run has to be declared before it and
        // is filled by the time the callback is called. The first end finds left at 1 and starts
        // again; the second finds 0 and lets the run go.
        run = Run(r => r.endCallBack += () => run.isExecute = left-- > 0);
        Step(91);
        // The second pass sets out from where the first one landed: 11 + 5 = 16.
        Near(new(16, 1, 0), _o.LocalPosition);
        Step(60);
        Assert.Equal(["end", "end"], _log);
        Assert.True(run == null);
    }

    [Fact]
    public void Steps_add_up_and_paths_swing_out()
    {
        // With moveTo off, both runs add their own steps to the one object, so neither overwrites
        // what the other has done.
        Run(r => r.info.moveTo = false);
        Run(r =>
        {
            (r.info.moveTo, r.info.path, r.info.distanceX, r.info.distanceY, r.info.pathRate) = (false, 0, 0, 4, 0.5f);
            (r.dir, r.path) = (Curve.Linear(0, 0, 1, 1), new(new CurveKey(0, 0), new CurveKey(0.5f, 1), new CurveKey(1, 0)));
            r.info.duration = 1;
            r.animScaleX = Curve.Linear(0, 0, 1, 1);
        });
        Step(30);
        // Halfway, the first run gives x 5. The second gives y 2 and swings out sideways by 4 *
        // 0.5 = 2, as its path curve is at its peak of 1. At the end that curve is back at 0, so
        // the swing leaves no trace in x.
        Near(new(1 + 5 - 2, 1 + 2, 0), _o.LocalPosition);
        Step(40);
        Near(new(11, 5, 0), _o.LocalPosition);
        Near(new(3, 2, 2), _o.LocalScale);
    }

    [Fact]
    public void Progress_is_told_once_a_pass()
    {
        var told = new int[3];
        Run(r =>
        {
            r.info.loop = true;
            for (var i = 0; i < 3; i++)
            {
                // Closures share the variable of a for loop, which is 3 once the loop is done, so
                // each callback needs a copy of its own index.
                var entry = i;
                r.progressCallBacks.Add(new() { floatValue = i * 0.45f, callBack = () => told[entry]++ });
            }
        });
        // The entry at 0 is told as soon as isExecute is set, before a single step.
        Assert.Equal([1, 0, 0], told);
        Step(62);
        Assert.Equal([2, 1, 1], told);
        Step(60);
        Assert.Equal([3, 2, 2], told);
    }

    [Fact]
    public void A_flight_follows_its_curve_fades_and_calls_back()
    {
        var template = SceneObject.NewTemplate("fly");
        var curves = template.Add<AnimCurveTemplate>();
        (curves.animX, curves.animScaleX, curves.targetOffset) = (Curve.Linear(0, 0, 1, 1), Curve.Linear(0, 0, 1, 1), new(2, 0));
        Assets.Add("Popup/TestCurve", template);
        var manager = new SceneObject("curves").Add<AnimCurveManager>();
        manager.RegisterAnimCurveTemplate("TestCurve");
        // Starts the list afresh, so that the check below sees just what CurveFlyTo reports.
        Errors.Clear();

        var sprite = _o.Add<Sprite>();
        manager.CurveFlyTo(new(_o, 8, 50, 1, 0, 1) { startScale = new(2, 2), fadeOutTimePercentage = 0.2f, endCallBack = () => _log.Add("end") }, "TestCurve");
        Step(54);
        // After 0.9 of the second, x is 1 + 0.9 * (8 + 2), the offset being part of the way, and
        // the scale is 2 + 0.9. The fade takes the last fifth, which is half over, hence an alpha
        // of 0.5.
        Near(new(10, 1, 0), _o.LocalPosition);
        Near(new(2.9f, 2, 2), _o.LocalScale);
        Assert.Equal(0.5f, sprite.Color.A, 0.01f);
        Assert.Empty(_log);
        Step(8);
        Assert.Equal(["end"], _log);

        // An unknown curve still calls back, and at once, without a step, so whoever waits for the
        // flight isn't left hanging.
        manager.CurveFlyTo(new(_o, 1, 1, 1, 1, 1) { endCallBack = () => _log.Add("at once") }, "NoCurve");
        Assert.Equal(["end", "at once"], _log);
        Assert.Equal(["cantFind NoCurve"], Errors);

        var next = new SceneObject("next level").Add<AnimCurveManager>();
        // The old manager goes after the new one has come, and its going must not take Current
        // away from its successor.
        manager.Object.DestroyNow();
        Assert.Same(next, AnimCurveManager.Current);
    }

    [Fact]
    public void The_curves_of_the_game_are_there_and_pooled()
    {
        var content = Assets.MountContent();
        foreach (var name in AnimCurveManager.Names)
        {
            var curves = Assets.Find<SceneObject>("Popup/" + name)!.Get<AnimCurveTemplate>()!;
            // The name is part of both tuples so that a failure tells which curve doesn't arrive
            // at 1.
            Assert.Equal((name, 1, 1), (name, curves.animX.Evaluate(1), curves.animY.Evaluate(1)));
        }
        Assets.Find<SceneObject>("Pools")!.Clone();
        var run = AssetUtility.CreateCurveTemplate("popupJellyCurve_in")!;
        run.target = _o;
        run.isExecute = true;
        Step(60);
        // A pooled run is switched off instead of destroyed, which lets the next request get the
        // same instance back.
        Assert.False(run.Object.Active);
        Assert.Same(run, AssetUtility.CreateCurveTemplate("popupJellyCurve_in"));
        Assert.Empty(Errors);
        foreach (var source in content) Assets.Unmount(source);
    }
}

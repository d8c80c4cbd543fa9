/*
 * Checks how the action manager steps the actions of scene objects, frame by frame. Spies write
 * their start, progress and end into one shared log; a test runs actions, steps the stage and
 * compares the text that Taken returns. Since the log also keeps the order among actions, it shows
 * what happens when callbacks stop, add or remove actions in the middle of a frame. Other tests
 * cover pauses, destroyed objects, failing callbacks and allocations.
 */
using WqKit;

namespace FrameworkTests;

public class ActionManagerTests : StageTest
{
    readonly List<string> _log = [];
    readonly SceneObject _o;

    public ActionManagerTests() => _o = new("o");

    /// <summary>
    /// In the log, a+ is the start of a, a0.5 its progress and a! its end.
    /// </summary>
    Spy A(string name, float duration = 1, Action? onUpdate = null, int tag = 0) => new(name, duration, _log, onUpdate) { Tag = tag };

    /// <summary>
    /// Empties the log as it reads it, so each call returns only what came since the last one.
    /// </summary>
    string Taken()
    {
        var all = string.Join(" ", _log);
        _log.Clear();
        return all;
    }

    int Running => WqActionManager.Instance!.NumberOfRunningActionsInTarget(_o);

    [Fact]
    public void An_action_begins_at_0_ends_at_1_and_is_gone()
    {
        // The first step shows progress 0 whatever the duration, so two steps' worth of time takes
        // three frames, and a duration of 0 takes two.
        _o.RunAction(A("a", Clock.Step * 2));
        _o.RunAction(A("b", 0));
        Assert.Equal("a+ b+", Taken());
        Step();
        Assert.Equal("a0 b0", Taken());
        Step();
        Assert.Equal("a0.5 b1 b!", Taken());
        Step();
        Assert.Equal("a1 a!", Taken());
        Assert.Equal(0, Running);
    }

    [Fact]
    public void Callbacks_may_change_what_is_being_stepped()
    {
        // Left of the bar is the frame in which b's callback makes the change, right of it the
        // next one. An action stopped from outside writes no end mark.
        Check("a0 b0 c0 | a0.0167 c0.0167", b => _o.StopAction(b));
        Check("a0 b0 c0 | b1 b! c0.0167", _ => _o.StopAction(1));
        Check("a0 b0 | a0.0167 b1 b!", _ => _o.StopAction(3));
        // A new action starts at once and is still stepped in this frame, after c. If everything
        // was stopped first, as in the next case, it waits for the next frame.
        Check("a0 b0 d+ c0 d0 | a0.0167 b1 b! c0.0167 d0.0167", _ => _o.RunAction(A("d")));
        Check("a0 b0 d+ | d0", _ =>
        {
            _o.StopAllActions();
            _o.RunAction(A("d"));
        });
        Check("a0 b0 | ", _ => WqActionManager.Instance!.RemoveAllActions());

        void Check(string expected, Action<WqActionState?> change)
        {
            // Declared ahead because the callback needs the state that RunAction returns; it is
            // set by the time the first step calls back.
            WqActionState? b = null;
            _o.RunAction(A("a", tag: 1));
            b = _o.RunAction(new WqSpawn(A("b", 0), new WqCallFunc(() => change(b))));
            _o.RunAction(A("c", tag: 3));
            // Drops the start marks, so a d+ in the result can only come from the callback.
            Taken();
            Step();
            var first = Taken();
            Step();
            Assert.Equal(expected, $"{first} | {Taken()}");
            _o.StopAllActions();
        }
    }

    [Fact]
    public void A_tag_finds_the_first_and_a_pause_keeps_the_time()
    {
        _o.RunAction(A("a", tag: 1));
        _o.RunAction(A("b", tag: 1));
        Step(2);
        var paused = WqActionManager.Instance!.PauseAllRunningActions();
        Step(10);
        Assert.Equal([_o], paused);
        _o.StopAction(1);
        WqActionManager.Instance.ResumeTargets(paused);
        Taken();
        Step();
        // The ten paused frames don't count: b goes on from 0.0167 to 0.0333. Of the two actions
        // with tag 1, only the first was stopped.
        Assert.Equal("b0.0333", Taken());
        Assert.Equal("b", ((Spy)_o.GetAction(1)!).Name);
        Assert.Null(_o.GetAction(2));
    }

    [Fact]
    public void What_belongs_to_a_destroyed_object_ends_unasked()
    {
        _o.RunAction(A("a"));
        _o.DestroyNow();
        // A destroyed object still gets a state back, so callers needn't check for null, but
        // nothing stays running on it.
        Assert.NotNull(_o.RunAction(A("b")));
        var late = new SceneObject("late");
        late.DestroyNow();
        late.RunAction(A("c"));
        Taken();
        Step();
        Assert.DoesNotContain("c", Taken());
        Assert.Equal(0, Running);
        Assert.Null(((SceneObject?)null).RunAction(A("d")));

        // Without a manager, running returns null and stopping does nothing, rather than throw.
        WqActionManager.Instance!.Object.DestroyNow();
        Assert.Null(new SceneObject("after").RunActions(A("e"), A("f")));
        new SceneObject("after").StopAllActions();
    }

    [Fact]
    public void A_failing_callback_costs_only_itself()
    {
        _o.RunActions(new WqCallFunc(() => throw new InvalidOperationException("on purpose")), A("a", 0), A("b", 0));
        _o.RunAction(A("c", 1, () => throw new InvalidOperationException("on purpose")));
        _o.RunAction(A("d"));
        Step(4);
        // The sequence goes on to a and b after its first part has thrown. c gets no second
        // update, or there would be a third error.
        Assert.Equal("c+ d+ c0 d0 a+ a1 a! b+ b1 b! d0.0167 d0.0333 d0.05", Taken());
        Assert.Equal(2, Errors.Count);
    }

    [Fact]
    public void Steady_frames_allocate_nothing()
    {
        for (var i = 0; i < 100; i++)
        {
            var o = new SceneObject("o");
            o.Add<Sprite>();
            o.RunActions(new WqDelayTime(0.1f), new WqEaseInOut(new WqMoveBy(100, Vector3.One), 2), new WqCallFunc());
            o.RunAction(new WqSpawn(new WqRotateTo(100, 0, 0, 90), new WqEaseSineInOut(new WqScaleTo(100, 2)), new WqFadeTo(100, 0)));
            o.RunAction(new WqRepeat(new WqJumpBy(50, Vector3.UnitX, 1, 2), 2));
            o.RunAction(new WqRepeatForever(new WqMoveTo(0.1f, Vector3.One), new WqEaseIn(new WqScaleBy(0.1f, 2), 2), new WqCallFunc(), new WqShow(),
                new WqSpawn(new WqRepeat(new WqMoveBy(0.05f, Vector3.One), 2), new WqFadeTo(0.1f, 0.5f), new WqTintBy(0.2f, 0, 0.1f, 0))));
        }
        // Warms up first: short delays end and the endless rounds, 0.4 seconds each, wrap several
        // times. The actions of 100 seconds last through both runs.
        Step(200);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Step(200);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}

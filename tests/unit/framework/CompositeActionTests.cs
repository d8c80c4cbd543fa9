/*
 * Checks the actions that are built from other actions: sequences, parallel runs, repetitions, and
 * changes of speed, direction or target. Shown sets the progress of an action directly, while
 * Stepped lets time pass as frames do; both return what the inner spies were asked, with a bar
 * before each point or frame. Marks ahead of the first bar come from StartAction itself. The tests
 * on repetition also compare real objects, since rounding and the starting pose of each round
 * don't show in the log.
 */
using WqKit;

namespace FrameworkTests;

public class CompositeActionTests : StageTest
{
    readonly List<string> _log = [];

    Spy A(string name, float duration) => new(name, duration, _log);

    /// <summary>What the inner actions are asked, as the outer one is shown at these points of its progress.</summary>
    string Shown(WqFiniteTimeAction action, params float[] times)
    {
        _log.Clear();
        // Each call starts the action on a new object, so no pose is carried over from the one
        // before.
        var state = action.StartAction(new SceneObject("o"));
        foreach (var time in times)
        {
            _log.Add("|");
            state.Update(time);
        }
        return string.Join(" ", _log);
    }

    /// <summary>The same, but for the time that passes in each frame.</summary>
    string Stepped(WqAction action, params float[] frames)
    {
        _log.Clear();
        var state = action.StartAction(new SceneObject("o"))!;
        foreach (var dt in frames)
        {
            _log.Add("|");
            state.Step(dt);
            // Asked after each frame, so the result also tells in which one the action was over.
            if (state.IsDone) _log.Add("done");
        }
        return string.Join(" ", _log);
    }

    [Fact]
    public void A_sequence_starts_each_part_when_it_is_reached()
    {
        // At 0.5 the first quarter is over, and b has done 0.25 of its 0.75, which is 0.3333.
        Assert.Equal("| a+ a0.4 | a1 a! b+ b0.3333 | b1", Shown(new WqSequence(A("a", 0.25f), A("b", 0.75f)), 0.1f, 0.5f, 1));
        // A jump to the end skips nothing: a is still started, finished and stopped before b
        // begins.
        Assert.Equal("| a+ a1 a! b+ b1", Shown(new WqSequence(A("a", 0.25f), A("b", 0.75f)), 1));
        // Going back from 0.8 to 0.2 sets b to 0 and stops it, then starts a anew at 0.4.
        Assert.Equal("| a+ a1 a! b+ b0.6 | b0 b! a+ a0.4", Shown(new WqSequence(A("a", 0.5f), A("b", 0.5f)), 0.8f, 0.2f));
        Assert.Equal("| a+ a0 | a1 a! b+ b0 | b1 b! c+ c1", Shown(new WqSequence(A("a", 1), A("b", 1), A("c", 0)), 0, 0.5f, 1));
        Assert.Equal("| -b+ -b0 | -b1 -b! -a+ -a0", Shown(new WqSequence(A("a", 1), A("b", 1)).Reverse(), 0, 0.5f));
        // Parts without duration still take two frames: the first shows only a at 0, the second
        // ends a and runs b whole.
        Assert.Equal("| a+ a0 | a1 a! b+ b1 done", Stepped(new WqSequence(A("a", 0), A("b", 0)), 1, 1));
        // The first frame counts as 0 however long it is, so its whole second is not used up.
        Assert.Equal("| a+ a0 | a0.5 | a1 a! done", Stepped(new WqSequence(A("a", 1)), 1, 0.5f, 0.5f));
        Assert.Throws<IndexOutOfRangeException>(() => new WqSequence());
    }

    [Fact]
    public void What_runs_at_once_ends_with_the_longest()
    {
        // The shorter action is started when it is first shown, the longest already with the
        // whole. After its end b is left alone.
        Assert.Equal("a+ | a0 b+ b0 | a0.5 b1 b! | a1", Shown(new WqSpawn(A("a", 1), A("b", 0.5f)), 0, 0.5f, 1));
        WqFiniteTimeAction[] three = [A("a", 1), A("b", 0.25f), A("c", 0.5f)];
        Assert.Equal("a+ | a0.4 b+ b1 b! c+ c0.8", Shown(new WqParallel(three), 0.4f));
        // The shorter actions were padded to the full length, and in the caller's own array: b and
        // c have been replaced by sequences there.
        Assert.Equal([typeof(Spy), typeof(WqSequence), typeof(WqSequence)], three.Select(a => a.GetType()));
        Assert.Equal(1, new WqSpawn(three).Duration);
    }

    [Fact]
    public void Repetitions_are_counted()
    {
        // Exactly at 0.5 the first round stands at 1 but isn't stopped; only a later point, 0.6,
        // stops it and starts the second at 0.2. Once the last round has ended, neither 0.9 nor 1
        // reaches a.
        Assert.Equal("a+ | a0.5 | a1 | a1 a! a+ a0.2 | a1 a! | |", Shown(new WqRepeat(A("a", 0.5f), 2), 0.25f, 0.5f, 0.6f, 1.1f, 0.9f, 1));
        var calls = 0;
        Stepped(new WqRepeat(new WqCallFunc(() => calls++), 3), 1, 1);
        Assert.Equal(2, calls);
        // However the shares of the repetitions round: neither one too many nor an end that is never reached.
        foreach (var duration in new[] { 0.1f, 0.0833f, 0.167f, 1 })
            for (var times = 1u; times < 100; times++)
            {
                var o = new SceneObject("o");
                var state = new WqRepeat(new WqMoveBy(duration, Vector3.UnitX), times).StartAction(o);
                // One frame to begin and one for each round, each 1% longer than a round, must be
                // enough to finish.
                for (var i = 0; i <= times && !state.IsDone; i++) state.Step(i == 0 ? 0 : duration * 1.01f);
                Assert.True(state.IsDone);
                Assert.Equal(times, o.LocalPosition.X, 0.01f);
                // Nor does a round jump back as it ends.
                state = new WqRepeat(new WqMoveBy(duration, Vector3.UnitX), times).StartAction(o);
                for (var i = 0; !state.IsDone; i++)
                {
                    var before = o.LocalPosition.X;
                    // A quarter of a round moves the object by 0.25 at most; a jump back at a
                    // round's end would show as a negative step.
                    state.Step(i == 0 ? 0 : duration / 4);
                    Assert.InRange(o.LocalPosition.X - before, -0.001f, 0.26f);
                }
            }
    }

    /// <summary>Each round must begin from where the last one left the object, as if it were the first.</summary>
    [Fact]
    public void A_repetition_does_what_a_new_start_does()
    {
        var toggled = 0;
        var actions = new WqFiniteTimeAction[]
        {
            new WqMoveBy(1, Vector3.One), new WqJumpBy(1, Vector3.UnitX, 1, 1), new WqBezierBy(1, new(default, default, Vector3.UnitY)), new WqScaleBy(1, 2),
            new WqRotateBy(1, 0, 0, 30), new WqTintBy(1, -0.25f, 0, 0), new WqReverseTime(new WqMoveBy(1, Vector3.One)), new WqEaseSineIn(new WqScaleBy(1, 3)),
            new WqSequence(new WqMoveBy(1, Vector3.One), new WqCallFunc(() => toggled++), new WqToggleVisibility(), new WqDelayTime(1)),
            new WqSpawn(new WqRepeat(new WqMoveBy(1, Vector3.One), 2), new WqScaleBy(1, 2)), new WqParallel(new WqScaleBy(1, 2), new WqMoveBy(2, Vector3.One)),
            new WqSequence(new WqMoveTo(1, default), new WqMoveBy(1, Vector3.One)),
        };
        foreach (var action in actions)
        {
            // One sprite gets the repetition, the other the same action three times by hand. The
            // action objects are shared by both, so they must keep nothing of a run.
            var (repeated, anew) = (NewSprite(), NewSprite());
            repeated.RunAction(new WqRepeat(action, 3));
            // The extra 0.1 covers the first frame, which passes no time, and the rounding to
            // whole frames.
            Runner.Advance(3 * action.Duration + 0.1);
            for (var i = 0; i < 3; i++)
            {
                anew.RunAction(action);
                Runner.Advance(action.Duration + 0.1);
            }
            Assert.Equal(Pose(anew), Pose(repeated));
        }
        // Three rounds on each of the two sprites.
        Assert.Equal(6, toggled);

        static SceneObject NewSprite() => new SceneObject("o").Add<Sprite>().Object;
        // Rounded, so that small differences between the two runs don't count. The invariant
        // culture keeps the text the same on each machine.
        static string Pose(SceneObject o) => FormattableString.Invariant(
            $"{o.LocalPosition:0.0} {o.LocalScale:0.0} {o.LocalAngles.Z:0} {o.Get<Sprite>()!.Color.R:0.00} {o.Get<Sprite>()!.Enabled}");
    }

    [Fact]
    public void What_repeats_forever_loses_no_time_and_never_ends()
    {
        // The fourth frame brings the time to 1.5, so 0.25 is left over and the new round goes
        // straight on to 0.25 / 1.25 = 0.2.
        Assert.Equal("a+ | a0 | a0.4 | a0.8 | a1 a+ a0 a0.2 | a0.6", Stepped(new WqRepeatForever(A("a", 1.25f)), 0.5f, 0.5f, 0.5f, 0.5f, 0.5f));
        // Inside a sequence it starts in the frame that ends a, shows 0 in the next, and keeps the
        // sequence from ever being done.
        Assert.Equal("| a+ a0 | a1 a! b+ | b0 | b0.5", Stepped(new WqSequence(A("a", 1), new WqRepeatForever(A("b", 1))), 0, 1, 0.5f, 0.5f));
    }

    [Fact]
    public void Time_can_be_changed_and_another_object_can_be_the_target()
    {
        // At double speed a frame of 0.25 passes half of the one second.
        Assert.Equal("a+ | a0 | a0.5 | a1 done", Stepped(new WqSpeed(A("a", 1), 2), 1, 0.25f, 0.25f));
        Assert.Equal("a+ | a1 | a0.75", Shown(new WqReverseTime(A("a", 1)), 0, 0.25f));
        var (one, other) = (new SceneObject("one"), new SceneObject("other"));
        // Started on one, but only the other object moves.
        new WqTargetedAction(other, new WqMoveBy(1, Vector3.One)).StartAction(one).Update(1);
        Assert.Equal((Vector3.Zero, Vector3.One), (one.LocalPosition, other.LocalPosition));
    }
}

/*
 * Drives routines, timers and step listeners by hand with Runner.Advance and Step, and compares
 * what they did and in which order. Say waits for whatever it is given and then adds a word to
 * _said, which is the log that the tests read at the end. Hasty keeps its own count instead,
 * because its subject is what a component sees in OnDisable.
 */
using System.Collections;

namespace StageTests;

public class TimeTests : StageTest
{
    readonly List<string> _said = [];

    sealed class Owner : Component;

    Owner NewOwner() => new SceneObject("owner").Add<Owner>();

    IEnumerator Say(object wait, string what)
    {
        yield return wait;
        _said.Add(what);
    }

    [Fact]
    public void Game_time_stands_still_and_runs_ahead_while_real_time_goes_on()
    {
        var (owner, doomed) = (NewOwner(), new SceneObject("doomed"));
        owner.StartRoutine(Say(Wait.Seconds(1), "game"));
        owner.StartRoutine(Say(Wait.UnscaledSeconds(1), "real"));
        doomed.Destroy(1);
        Clock.Scale = 0;
        Runner.Advance(2);
        Assert.Equal((0d, 0f, 2d), (Clock.Time, Clock.Delta, Math.Round(Clock.UnscaledTime, 3)));
        Assert.Equal(["real"], _said);
        Clock.Scale = 4;
        // 0.2 real seconds times 4 make 0.8 game seconds, too few for the limit of 1; the next 0.1
        // brings them to 1.2.
        Runner.Advance(0.2);
        Assert.False(doomed.Destroyed);
        Runner.Advance(0.1);
        Assert.Equal(["real", "game"], _said);
        Assert.True(doomed.Destroyed);
    }

    [Fact]
    public void Who_waits_for_a_routine_loses_no_step_by_it()
    {
        var owner = NewOwner();
        owner.StartRoutine(Outer());
        Step();
        // Both routines ran to their first yield inside StartRoutine, so step 1 reaches the second
        // yield of Inner and step 2 ends it. Outer goes on in that same step.
        Assert.Empty(_said);
        Step();
        Assert.Equal(["inner 2", "outer 2"], _said);

        IEnumerator Outer()
        {
            yield return owner.StartRoutine(Inner());
            _said.Add($"outer {Clock.Frame}");
        }

        IEnumerator Inner()
        {
            yield return null;
            yield return null;
            _said.Add($"inner {Clock.Frame}");
        }
    }

    [Fact]
    public void One_pause_serves_two_routines()
    {
        var (owner, pause) = (NewOwner(), Wait.Seconds(1));
        owner.StartRoutine(Say(pause, "first"));
        Runner.Advance(0.5);
        // The pause is shared, but each routine counts from its own start: at 1.1 seconds the
        // second has waited 0.6, at 1.6 it has waited 1.1.
        owner.StartRoutine(Say(pause, "second"));
        Runner.Advance(0.6);
        Assert.Equal(["first"], _said);
        Runner.Advance(0.5);
        Assert.Equal(["first", "second"], _said);
    }

    sealed class Hasty : Component
    {
        Routine _later;
        public int Done;

        protected override void OnEnable() => _later = After(1, () => Done++);

        protected override void OnDisable()
        {
            if (!_later.Done) Done++;
        }
    }

    [Fact]
    public void What_is_under_way_can_be_finished_when_its_object_is_switched_off()
    {
        var hasty = new SceneObject("hasty").Add<Hasty>();
        hasty.Object.SetActive(false);
        hasty.Object.SetActive(true);
        Runner.Advance(2);
        hasty.Object.SetActive(false);
        // One comes from the first switching off and one from the timer started after it. The last
        // switching off finds that timer done and adds nothing.
        Assert.Equal(2, hasty.Done);
    }

    [Fact]
    public void A_routine_that_fails_or_stops_itself_holds_up_nobody()
    {
        var owner = NewOwner();
        owner.StartRoutine(Say(Wait.Until(() => throw new InvalidOperationException("on purpose")), "never"));
        owner.StartRoutine(Quitter());
        owner.StartRoutine(Say(Wait.EndOfStep, "end"));
        NewOwner().StartRoutine(Say(Wait.EndOfStep, "other"));
        Step(2);
        Assert.Equal(["quitting", "tidied up", "other"], _said);
        Assert.Single(Errors);

        IEnumerator Quitter()
        {
            try
            {
                yield return null;
                _said.Add("quitting");
                // Ends the wait for "end" as well, which has the same owner; "other" belongs to
                // another and goes on.
                owner.StopRoutines();
                yield return null;
                _said.Add("still there");
            }
            finally { _said.Add("tidied up"); }
        }
    }

    [Fact]
    public void A_listener_that_fails_stops_neither_the_step_nor_the_others()
    {
        Runner.Stepping += () => throw new InvalidOperationException("on purpose");
        Runner.Stepping += () => _said.Add("told");
        NewOwner().Every(Clock.Step, () => _said.Add("stepped"));
        Step(2);
        Assert.Equal(["told", "stepped", "told", "stepped"], _said);
        // One error per step: the failed listener is called again in the second.
        Assert.Equal(2, Errors.Count);
    }
}

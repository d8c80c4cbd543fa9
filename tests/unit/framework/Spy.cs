/*
 * Records the life of an action in a list that the test passes in, so that several spies show
 * their common order. Each state forwards its calls to the spy that started it.
 */
using WqKit;

namespace FrameworkTests;

/// <summary>An action that writes down what is asked of its state: + begun, the progress, ! stopped.</summary>
sealed class Spy(string name, float duration, List<string> log, Action? onUpdate = null) : WqFiniteTimeAction(duration)
{
    public string Name => name;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new State(this, target);

    /// <summary>
    /// The reversed spy shares log and callback; just the name tells them apart.
    /// </summary>
    public override WqFiniteTimeAction Reverse() => new Spy("-" + name, Duration, log, onUpdate);

    void Update(float time)
    {
        log.Add(FormattableString.Invariant($"{name}{MathF.Round(time, 4)}"));
        // Called after logging, so anything it logs follows the progress.
        onUpdate?.Invoke();
    }

    sealed class State(Spy spy, SceneObject? target) : WqFiniteTimeActionState(spy, target)
    {
        protected internal override void Begin()
        {
            base.Begin();
            spy.Begun();
        }

        public override void Update(float time) => spy.Update(time);

        public override void Stop()
        {
            spy.Stopped();
            base.Stop();
        }
    }

    void Begun() => log.Add(name + "+");
    void Stopped() => log.Add(name + "!");
}

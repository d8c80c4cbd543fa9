using System.Collections;

namespace Stage;

/// <summary>
/// What a routine can yield: <c>null</c> waits for the next step; the members here; another <see cref="Routine"/> or a plain
/// enumerator, to run it to its end; any <see cref="IWait"/>, such as a scene load or a web request.
/// </summary>
public static class Wait
{
    /// <summary>Seconds of game time.</summary>
    public static IWait Seconds(float seconds) => new Pause(seconds, true);

    /// <summary>Seconds that pass at any time scale.</summary>
    public static IWait UnscaledSeconds(float seconds) => new Pause(seconds, false);

    public static IWait Until(Func<bool> condition) => new Condition(condition);

    /// <summary>Goes on at the end of this step, after all late updates.</summary>
    public static readonly IWait EndOfStep = new StepEnd();

    internal sealed class StepEnd : IWait
    {
        public bool Done => true;
    }

    sealed class Condition(Func<bool> met) : IWait
    {
        public bool Done => met();
    }

    /// <summary>A routine that waits once and calls. There are so many of these that each is a single object.</summary>
    internal sealed class Call(float seconds, Action call) : Pause(seconds, true), IEnumerator
    {
        bool _waited;

        object IEnumerator.Current => this;

        bool IEnumerator.MoveNext()
        {
            if (!_waited) return _waited = true;
            call();
            return false;
        }

        void IEnumerator.Reset() => throw new NotSupportedException();
    }

    internal class Pause(float seconds, bool scaled) : IWait
    {
        double? _end;

        static double Time(bool scaled) => scaled ? Clock.Time : Clock.UnscaledTime;

        IWait IWait.Begin()
        {
            // Others may still be waiting with this one.
            if (_end != null) return ((IWait)new Pause(seconds, scaled)).Begin();
            _end = Time(scaled) + seconds;
            return this;
        }

        // A little grace: the sum of many steps never lands exactly on the second.
        public bool Done => Time(scaled) >= _end - Clock.Step * 0.01;
    }
}

/// <summary>Something that a routine can wait for; asked once a step.</summary>
public interface IWait
{
    bool Done { get; }

    /// <summary>The wait begins now, for one routine: what comes back tells it when to go on. The same object can be waited for again.</summary>
    IWait Begin() => this;
}

/// <summary>A running routine: an enumerator that is taken a piece further whenever what it waits for is done.</summary>
public sealed class Routine : IWait
{
    static readonly List<Routine> Running = [];

    public bool Done { get; private set; }

    readonly Component _owner;
    IEnumerator? _steps;

    /// <summary>Those that wait for the end of an inner one.</summary>
    Stack<IEnumerator>? _outer;

    IWait? _wait;
    long _resumedAt;
    bool _runs;

    /// <summary>The next one of the same owner.</summary>
    Routine? _next;

    /// <summary>Goes on as soon as this one ends.</summary>
    Routine? _waiting;

    Routine(Component owner, IEnumerator steps)
    {
        _owner = owner;
        _steps = steps;
    }

    internal static Routine Start(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner, steps);
        if (owner.Destroyed || !owner.Object.Active)
        {
            Log.Warn($"{owner}: no routine starts on an inactive object.");
            routine.Done = true;
            return routine;
        }
        routine._next = owner.Routines;
        owner.Routines = routine;
        Running.Add(routine);
        routine.Resume();
        return routine;
    }

    public void Stop()
    {
        if (!Done)
        {
            Done = true;
            Leave();
        }
        if (_runs) return;
        // The finally-blocks of a routine that was cut short run now.
        while (_steps is { } steps)
        {
            GoBack();
            try { (steps as IDisposable)?.Dispose(); }
            catch (Exception e) { Log.Error($"Routine of {_owner}", e); }
        }
    }

    /// <summary>To the one that waited for the inner one.</summary>
    void GoBack() => _steps = _outer?.TryPop(out var outer) == true ? outer : null;

    void Leave()
    {
        if (_owner.Routines == this) _owner.Routines = _next;
        else
            for (var r = _owner.Routines; r != null; r = r._next)
                if (r._next == this)
                {
                    r._next = _next;
                    break;
                }
    }

    /// <summary>Ends a routine with all that its owner had started before.</summary>
    internal static void StopFrom(Routine? first)
    {
        for (var r = first; r != null; r = r._next) r.Stop();
    }

    internal static void StepAll(bool endOfStep)
    {
        // Those that start meanwhile have already run their first part.
        for (int i = 0, count = Running.Count; i < count; i++)
        {
            var routine = Running[i];
            if (routine.Done || routine._wait is Wait.StepEnd != endOfStep) continue;
            if (endOfStep || routine._resumedAt != Clock.Frame) routine.Resume();
        }
        if (endOfStep) Running.RemoveAll(static r => r.Done);
    }

    internal static void Reset() => Running.Clear();

    /// <summary>Goes on if what it waits for is done.</summary>
    void Resume()
    {
        _runs = true;
        var waits = false;
        try { waits = _wait is { Done: false } || RunToNextWait(); }
        catch (Exception e) { Log.Error($"Routine of {_owner}", e); }
        _runs = false;
        if (waits && !Done) return;
        Stop();
        if (_waiting is { Done: false } waiting && waiting._wait == this) waiting.Resume();
    }

    /// <summary>Says whether there is anything to wait for.</summary>
    bool RunToNextWait()
    {
        _wait = null;
        _resumedAt = Clock.Frame;
        while (!Done && _steps is { } steps)
        {
            if (!steps.MoveNext())
            {
                GoBack();
                continue;
            }
            if (Done) break;
            switch (steps.Current)
            {
                case null: return true;
                case IWait given:
                    var wait = given.Begin();
                    if (wait is Routine { Done: true }) continue;
                    if (wait is Routine other) other._waiting = this;
                    _wait = wait;
                    return true;
                case IEnumerator inner:
                    (_outer ??= new()).Push(steps);
                    _steps = inner;
                    continue;
                case var thing:
                    throw new InvalidOperationException($"A routine cannot wait for a {thing.GetType().Name}.");
            }
        }
        return false;
    }
}

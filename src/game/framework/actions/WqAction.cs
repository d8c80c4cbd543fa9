namespace WqKit;

/// <summary>The tag of an action that nobody tagged.</summary>
public enum WqActionTag { Invalid = -1 }

/// <summary>
/// What to do with a scene object. An action keeps no progress: started any number of times, on one or on many objects,
/// it makes a state of its own each time.
/// </summary>
public abstract class WqAction
{
    /// <summary>The caller's own number, to find or stop a running action by.</summary>
    public int Tag { get; set; } = (int)WqActionTag.Invalid;

    /// <summary>Makes the state that runs this action on the target, and reads what it starts from.</summary>
    public virtual WqActionState? StartAction(SceneObject? target) => null;
}

/// <summary>An action that runs: the object it was started on, and how far it has come.</summary>
public abstract class WqActionState
{
    protected WqActionState(WqAction action, SceneObject? target)
    {
        (Action, OriginalTarget) = (action, target);
        Begin();
    }

    /// <summary>The object acted on; none once the state was stopped.</summary>
    public SceneObject? Target { get; protected set; }

    /// <summary>The object that it was started on, under which the manager keeps it.</summary>
    public SceneObject? OriginalTarget { get; }

    public WqAction Action { get; }

    /// <summary>
    /// Reads what the action starts from. It runs while the state is made, before any constructor of a derived class, and again
    /// for each further repetition: these use the same state, so that a round takes no memory.
    /// </summary>
    protected internal virtual void Begin() => Target = OriginalTarget;

    public virtual bool IsDone => true;

    /// <summary>Called when the action has run its course, not when it is removed before.</summary>
    public virtual void Stop() => Target = null;

    /// <summary>Lets the frame's time pass.</summary>
    public virtual void Step(float dt) { }

    /// <summary>
    /// Shows the action at this progress, nominally from 0 to 1. Composites and eases may repeat a value, go back, or
    /// leave that range.
    /// </summary>
    public virtual void Update(float time) { }
}

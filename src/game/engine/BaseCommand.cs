namespace Brisklume;

/// <summary>
/// A piece of work on the board that takes time: a fall, an explosion, a blocker's turn. The <see cref="Commander"/> starts it once,
/// updates it in every frame and drops it after the update in which it is found done; so one that is done in its start is still updated once.
/// What it waits for is told by the clock, never by what a view happens to do: the board is played without views as well.
/// </summary>
public abstract class BaseCommand
{
    public bool isDone { get; private set; }

    /// <summary>Raised when it finishes.</summary>
    public event Action<BaseCommand>? DoneEvent;

    public virtual void Start() { }
    public virtual void Update(float deltaTime) { }

    /// <summary>An override finishes its own work first and this last.</summary>
    public virtual void Done() => Finish();

    /// <summary>The end alone, for a command whose own finishing work fails.</summary>
    internal void Finish()
    {
        isDone = true;
        DoneEvent.Tell(this);
    }

    public override string ToString() => GetType().Name;
}

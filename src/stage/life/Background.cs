namespace Stage;

/// <summary>Work on other threads that the stage looks after now and then, until it is done.</summary>
public static class Background
{
    /// <summary>Whoever begins such work waits for its end: what comes of it is then there at the same step each time.</summary>
    public static bool IsWaitedFor { get; set; }

    public static Task Run(Action work) => Begun(Task.Run(work));
    public static Task<T> Run<T>(Func<T> work) => Begun(Task.Run(work));
    public static Task<T> Run<T>(Func<Task<T>> work) => Begun(Task.Run(work));

    /// <summary>What goes wrong in it is for those who ask for its result.</summary>
    static T Begun<T>(T task) where T : Task
    {
        if (IsWaitedFor) ((IAsyncResult)task).AsyncWaitHandle.WaitOne();
        return task;
    }
}

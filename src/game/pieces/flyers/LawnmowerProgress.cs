namespace Brisklume;

/// <summary>
/// How many jellies a lawnmower has got of those that it needs. A full one takes neither hits nor more jellies, and may set off as soon as
/// its number has had the time to show it.
/// </summary>
public sealed class LawnmowerProgress(ElementModel lawnmower)
{
    public const float DELAY_TIME_ADDPROGRESS = 0.5f, PROGRESS_GROWING_TIME = 0.6f;

    double _fullSince;

    public int targetCount { get; } = lawnmower.hp;
    public int currentCount { get; private set; }
    public bool isFull => currentCount >= targetCount;
    public bool ReadToRun => isFull && Clock.Time >= _fullSince + DELAY_TIME_ADDPROGRESS + PROGRESS_GROWING_TIME;

    /// <summary>A jelly has arrived.</summary>
    public void AddTarget()
    {
        if (isFull) return;
        currentCount++;
        if (!isFull) return;
        lawnmower.hp = 1;
        lawnmower.isInvincible = true;
        _fullSince = Clock.Time;
    }

    /// <summary>It gets all that it lacks at once.</summary>
    public void FullProgressValue()
    {
        if (isFull) return;
        currentCount = targetCount - 1;
        AddTarget();
    }
}

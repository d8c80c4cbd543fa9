namespace Brisklume;

/// <summary>The frame rate by the real clock, however fast the game runs. It draws nothing itself: being asked to is how it counts.</summary>
public sealed class FpsTool : Drawable
{
    /// <summary>So that nothing is allocated while the game is measured.</summary>
    static readonly string[] stringsFrom00To99 = [.. Enumerable.Range(0, 100).Select(static number => $"{number:00}")];

    /// <summary>So many pictures are looked at.</summary>
    public int frameRange = 60;

    public Text disPlayLabel;

    int[] fpsBuffer = [];
    int fpsBufferIndex;
    double _lastTime;

    /// <summary>Pictures that are still to come count as 0.</summary>
    public int AverageFPS { get; private set; }
    public int HighestFPS { get; private set; }
    public int LowestFPS { get; private set; }

    protected override void OnEnable()
    {
        base.OnEnable();
        _lastTime = Clock.RealTime;
    }

    protected override void Draw(DrawList list)
    {
        Count(Clock.RealTime - _lastTime);
        _lastTime = Clock.RealTime;
    }

    protected override void OnUpdate() => disPlayLabel.Content = stringsFrom00To99[Math.Clamp(AverageFPS, 0, 99)];

    /// <summary>One more picture, so many real seconds after the one before.</summary>
    internal void Count(double seconds)
    {
        if (seconds <= 0) return;
        frameRange = Math.Max(frameRange, 1);
        if (fpsBuffer.Length != frameRange) (fpsBuffer, fpsBufferIndex) = (new int[frameRange], 0);
        fpsBuffer[fpsBufferIndex] = (int)Math.Min(1 / seconds, int.MaxValue / frameRange);
        fpsBufferIndex = (fpsBufferIndex + 1) % frameRange;
        var (sum, lowest, highest) = (0, int.MaxValue, 0);
        foreach (var fps in fpsBuffer) (sum, lowest, highest) = (sum + fps, Math.Min(lowest, fps), Math.Max(highest, fps));
        (AverageFPS, LowestFPS, HighestFPS) = (sum / frameRange, lowest, highest);
    }
}

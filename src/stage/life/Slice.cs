namespace Stage;

/// <summary>What loading may take of a frame, so that the screen above it keeps moving. A routine does as much as goes into one, and then waits for the next frame.</summary>
public readonly struct Slice()
{
    const double Seconds = 0.006;

    readonly double _began = Clock.RealTime;

    public bool IsOver => Clock.RealTime - _began >= Seconds;
}

namespace Brisklume;

public enum EngineState
{
    Destroyed = -1,
    Created,

    /// <summary>A level is bound and its boards are prepared.</summary>
    Initialized,
    RoundRunning,

    /// <summary>The board is settled; the level decides what follows.</summary>
    RoundEnded,
}

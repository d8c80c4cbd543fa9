namespace Brisklume;

/// <summary>How high the water stands on a board: what lies in lower rows rises instead of falling.</summary>
public sealed class WaterModel
{
    public int currentLevel { get; private set; }

    /// <summary>The rows by which it is still to rise.</summary>
    public int offset { get; private set; }

    /// <summary>Adds to what is still to come.</summary>
    public void SetWaterOffset(int rows) => offset += rows;

    public void ResetWaterOffset(int rows) => offset = rows;
    public void SetWaterLevel(int level) => currentLevel = level;
}

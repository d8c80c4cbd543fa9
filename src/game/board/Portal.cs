namespace Brisklume;

/// <summary>Two cells anywhere on the board that are neighbours for what falls, or for what a conveyor belt carries.</summary>
public sealed class Portal(int id)
{
    /// <summary>The number of its entry.</summary>
    public int id { get; } = id;

    /// <summary>None when the level lacks that end.</summary>
    public CellModel? teleIn, teleOut;
}

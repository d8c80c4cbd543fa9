namespace Brisklume;

/// <summary>How often jellies of a colour come, and how often they are marked then.</summary>
public sealed class ElementColorPairWeight
{
    public int markedColorWeight, normalAndMarkedColorWeight;

    /// <summary>Whether the next one is marked.</summary>
    public bool RandomMarked() => markedColorWeight != 0 && Rng.Range(0, normalAndMarkedColorWeight) < markedColorWeight;
}

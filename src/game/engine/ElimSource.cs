namespace Brisklume;

/// <summary>Where a hit comes from; several may be combined.</summary>
[Flags]
public enum ElimSource
{
    None = 0,

    /// <summary>Combinations of two special pieces, and taps.</summary>
    Undefined = 1,
    Match = 2,

    /// <summary>Something beside it was eliminated.</summary>
    Side = 4,
    Bomb = 8,
    FireWork = 16,
    Spoon = 32,
    ColorBomb = 64,
    Umbrella = 128,
    Lawnmower = 256,
}

public static class ElimSourceExtension
{
    public static bool Has(this ElimSource source, ElimSource any) => (source & any) != 0;
}

/// <summary>The piece whose elimination hits what lies beside it.</summary>
public sealed record SideElimData(ElementColor color, GridPosition pos);

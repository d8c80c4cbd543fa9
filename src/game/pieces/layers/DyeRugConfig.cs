namespace Brisklume;

/// <summary>A dye rug, as a level has it: no more than the number of its colour.</summary>
public sealed class DyeRugConfig(int color = 0)
{
    public ElementColor color = (ElementColor)color;
}

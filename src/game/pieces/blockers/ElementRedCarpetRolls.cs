namespace Brisklume;

/// <summary>A carpet that is still rolled up. <see cref="ElimRedCarpetRollsCmd"/> lays it.</summary>
public sealed class ElementRedCarpetRolls : Element;

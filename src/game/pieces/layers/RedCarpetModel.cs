namespace Brisklume;

/// <summary>A piece of red carpet: crushed when the piece above it dies, left behind by conveyor belts.</summary>
public sealed class RedCarpetModel(int hp, int rowSpan, int colSpan) : AdditionModel(AdditionType.RedCarpet, hp, rowSpan, colSpan)
{
    public override string ResPath => "Level/Additions/RedCarpetAddition";

    protected override void InitProperties() => Set(Trait.ElimOnUpDead, true);

    public static bool VerifyFilter(CellModel cell) => cell.addition is { IsRedCarpet: true };
}

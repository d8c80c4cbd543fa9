/*
 * Models a layer under a cell's piece, with a Factory that chooses the class for a type. The
 * constructor sets type, size and name, then lets InitProperties set the traits before StartWithHp
 * gives the layer its hit points.
 */
namespace Brisklume;

/// <summary>A layer that lies on a cell beneath its piece: ice, honey, dust, tiles or a red carpet.</summary>
public class AdditionModel : ItemModel
{
    public AdditionType type { get; }

    /// <summary>Conveyor belts take it along with the piece.</summary>
    public bool IsConvey { get; set; }

    public bool IsHoney => type == AdditionType.Honey;
    public bool IsIceLayer => type == AdditionType.IceLayer;
    public bool IsTiles => type == AdditionType.Tiles;
    public bool IsRedCarpet => type == AdditionType.RedCarpet;

    /// <summary>The template of its view.</summary>
    public virtual string ResPath => "Level/Additions/SpineAddition";

    protected AdditionModel(AdditionType type, int hp, int rowSpan, int colSpan)
    {
        this.type = type;
        SetSize(rowSpan, colSpan);
        maxHp = GameConfig.GetMaxHP(type);
        name = type.ToString();
        // A virtual call from a base constructor: an override runs before the body of its own
        // class's constructor, so it can't rely on anything set there.
        InitProperties();
        StartWithHp(hp);
    }

    protected virtual void InitProperties()
    {
        // Ice layers and tiles get both properties here, honey and clouds neither.
        IsConvey = type is AdditionType.IceLayer or AdditionType.Tiles;
        Set(Trait.ElimOnUpDead, IsConvey);
    }

    public override bool CanUseProp(PropsType prop) => prop == PropsType.Spoon && isElimOnUpDead && !isSteady && !isDead;

    public override string ToString() => $"{name}:{row}_{col}";

    public static class Factory
    {
        public static AdditionModel? Create(AdditionConfig conf) => Create(conf.type, conf.hp, conf.rowSpan, conf.colSpan);

        /// <summary>
        /// A type that isn't listed gives null without an error, so callers must check the result.
        /// </summary>
        public static AdditionModel? Create(AdditionType type, int hp, int rowSpan = 1, int colSpan = 1) => type switch
        {
            AdditionType.IceLayer or AdditionType.Honey or AdditionType.Cloud or AdditionType.Tiles => new AdditionModel(type, hp, rowSpan, colSpan),
            AdditionType.RedCarpet => new RedCarpetModel(hp, rowSpan, colSpan),
            _ => null,
        };
    }
}

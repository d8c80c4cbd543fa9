/*
 * Turns an obstacle's type into the traits and the hit point limit that the rules of ItemModel
 * then work with. Type and colour stay as built, while hit points and invincibility can change
 * later through the base class.
 */
using static Brisklume.Trait;

namespace Brisklume;

/// <summary>Lies over a piece: a pretzel, a bubble, a chain, a container or a block of ice.</summary>
public sealed class ObstacleModel : ItemModel
{
    public ObstacleType type { get; }
    public ElementColor color { get; }

    public ObstacleModel(ObstacleConfig conf) : this(conf.type, conf.hp, color: conf.color) { }

    public ObstacleModel(ObstacleType type, int hp, int rowSpan = 1, int colSpan = 1, ElementColor color = ElementColor.None)
    {
        (this.type, this.color, name) = (type, color, type.ToString());
        SetSize(rowSpan, colSpan);
        traits = TraitsOf(type);
        // Must come before StartWithHp, which clamps to it: with the base's limit of 1, a level's
        // 3 would become 1.
        maxHp = GameConfig.GetMaxHP(type);
        StartWithHp(hp);
    }

    public static ObstacleModel CreateBubble() => new(ObstacleType.Bubble, 1);
    public static ObstacleModel CreatePretzel() => new(ObstacleType.Pretzel, 1);

    /// <summary>
    /// A type not listed gets no traits, so no hit reaches it.
    /// </summary>
    static Trait TraitsOf(ObstacleType type) => type switch
    {
        ObstacleType.Pretzel or ObstacleType.IceBlock => ElimByMatchElimDown | ElimByBomb,
        ObstacleType.Bubble => ElimByMatchElimDown | ElimByBomb | PassElim | Swappable | Movable | Reverse,
        ObstacleType.Chain => Invincible | CoverColor | BlockConveyor,
        ObstacleType.Container => SideElimByMatch | ElimByBomb | CoverColor,
        _ => 0,
    };

    /// <summary>
    /// A chain refuses the spoon twice over: it lacks ElimByBomb and is invincible.
    /// </summary>
    public override bool CanUseProp(PropsType prop) => prop == PropsType.Spoon && isElimByBomb && !isSteady && !isInvincible && !isDead;

    public override string ToString() => $"{name}:{row}_{col}";
}

/*
 * Turns the state of a piece into the name of the skin it wears. SkinOf reads only the model and
 * its cell and changes nothing, so it can be asked at any time; UpdateAnimSkin passes the answer
 * on to SetAnimSkin. Null leaves the last look in place, as for a Waffle at 0 hit points or a
 * MiceBox whose mouse is moving. Countdowns run backwards into rising numbers: a JamJar with
 * triggerCD 3 or more wears JamJar_0, with 1 JamJar_2, with 0 or less JamJar_3. Bombs go through
 * SkinOfBomb, which adds its suffix only where there is a skin.
 */
namespace Brisklume;

// What each piece wears.
public partial class Element
{
    /// <summary>None keeps what it has.</summary>
    public static string? SkinOf(ElementModel e) => e.type switch
    {
        ElementType.Jelly => e.color == ElementColor.MagicMirror ? "FireworkPillows" : Join("brick", ((int)e.color).ToString(), "_0"),
        ElementType.Bomb => SkinOfBomb(e),
        ElementType.CupCake => "Cake",
        ElementType.Waffle or ElementType.Treasure => e.hp > 0 ? $"Waffle{e.hp}" : null,
        ElementType.HoneyJar => e.subType < 2 ? "HoneyJar" : $"HoneyJar{e.subType}",
        ElementType.JamJar => $"JamJar_{(e.triggerCD > 3 ? 0 : e.triggerCD < 0 ? 3 : 3 - e.triggerCD)}",
        ElementType.PopcornBucket => $"PopcornBucket_{3 - Math.Clamp(e.triggerCD, 0, 3)}",
        ElementType.BubbleNozzle => $"BubbleNozzle_{(e.triggerCD > 2 ? 0 : e.triggerCD > 0 ? 3 - e.triggerCD : 2)}",
        ElementType.CottonCandy or ElementType.CottonCandyCreator => e.type.ToString(),
        ElementType.WaterPot or ElementType.Gift => $"Gift_{(int)e.color}",
        ElementType.Button => $"Button_{ElementButton.FaceOf(e)}",
        ElementType.MusicNote => $"note_{Math.Max(e.subType, 1)}",
        ElementType.Key => $"key_{(int)e.color}",
        ElementType.Lamp => e.isInvincible || e.isDead ? "lamp_2" : "lamp_1",
        ElementType.Lawnmower => $"Cart_{(int)e.color}",
        ElementType.Lock => $"ColorLock_{(int)e.color}",
        ElementType.AntiqueBox => e.hp > 1 ? $"antiquebox_{e.hp}" : e.hp < 1 ? "antique" : Holds(e, CollectionType.Antique) ? "antiquebox_1_has" : "antiquebox_1_none",
        ElementType.AddStep => $"AddStep_{e.subType}",
        ElementType.Stone => $"Stone_{e.hp}",
        ElementType.ColorCopier => "Mirror",
        ElementType.Climber => $"Balloon_{(int)e.color}",
        ElementType.Alternater => e.subType is 0 or 1 ? $"safe_layer{e.subType + 1}" : null,
        ElementType.Mushroom => e.subType == 0 ? "Mushroom_normal" : "Mushroom_little",
        ElementType.MiceBox => e.hp <= 0 || CellOf(e)?.mouseState == MouseState.MouseMoving ? null
            : $"MiceBox_{e.hp}_{(Holds(e, CollectionType.Mice) ? "has" : "none")}",
        ElementType.Clock => $"AlarmClock_{(int)e.color}",
        ElementType.CuckooClock => e.hp switch { 2 => "close_2", 1 => "open_1", _ => null },
        ElementType.MarkedJelly => $"sign_brick{(int)e.color}_1",
        ElementType.FireWork => $"candlelabra_{3 - e.hp}",
        ElementType.Fish => $"clover{(int)e.color}_0",
        ElementType.FlyMob => $"FlyMob{(int)e.color}",
        _ => null,
    };

    /// <summary>One that the trail of a colour bomb made shows it.</summary>
    static string? SkinOfBomb(ElementModel e) => (BombType)e.subType switch
    {
        BombType.Horizontal => "brick0_heng",
        BombType.Vertical => "brick0_shu",
        BombType.Square => "bomb_square",
        BombType.Color => "brick_color",
        BombType.Cross => "bomb_cross",
        BombType.BigBomb2x2 => $"BigBomb2x2_{e.hp}",
        _ => null,
    } is { } skin ? skin + (e.isMadeByRainbow ? "_cai" : "") : null;

    /// <summary>
    /// Without a cell, or with nothing collectable in it, the left side is null and the answer is
    /// false. The content belongs to the cell, not the piece, so a look can change while the hit
    /// points stay: at 1 an AntiqueBox goes from antiquebox_1_has to antiquebox_1_none.
    /// </summary>
    static bool Holds(ElementModel e, CollectionType type) => CellOf(e)?.collectionModel?.type == type;
}

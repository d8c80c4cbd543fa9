/*
 * Answers what a piece is from its type and subtype, and from that how others may treat it. Bombs
 * and fish both keep a BombType as their subtype, so IsBomb and IsFish test the type along with
 * the number. The combo, the colour bomb's check and the bubble's check build on these answers and
 * on the piece's traits; nothing here changes the piece.
 */
namespace Brisklume;

// What it is, and what that means to others.
public sealed partial class ElementModel
{
    public bool isJelly => type == ElementType.Jelly;
    public bool isMarkedJelly => type == ElementType.MarkedJelly;
    public bool IsJellyOrMarkedJelly => isJelly || isMarkedJelly;
    public bool isMusicNote => type == ElementType.MusicNote;
    public bool isWaffle => type == ElementType.Waffle;
    public bool isMiceHolder => type == ElementType.MiceBox;
    public bool isButton => type == ElementType.Button;
    public bool isCottonCandy => type == ElementType.CottonCandy;
    public bool isHoneyJar => type == ElementType.HoneyJar;
    public bool isGift => type == ElementType.Gift;
    public bool isFlyMob => type == ElementType.FlyMob;
    public bool isElementLock => type == ElementType.Lock;
    public bool isBook => type == ElementType.Book;
    public bool isAntiqueBox => type == ElementType.AntiqueBox;
    public bool isUmbrella => type == ElementType.Umbrella;
    public bool isTable => type == ElementType.Table;

    /// <summary>Mushrooms grow up where they stand; until then nothing moves or harms them.</summary>
    public bool isLittleMushroom => type == ElementType.Mushroom && subType > 0;

    // ---- special pieces

    public bool isBomb => type == ElementType.Bomb;
    public bool isHorizontalBomb => IsBomb(BombType.Horizontal);
    public bool isVerticalBomb => IsBomb(BombType.Vertical);
    public bool isStripedBomb => isHorizontalBomb || isVerticalBomb;
    public bool isSquareBomb => IsBomb(BombType.Square);
    public bool isColorBomb => IsBomb(BombType.Color);
    public bool isDyeBomb => IsBomb(BombType.Dye);
    public bool isCrossBomb => IsBomb(BombType.Cross);
    public bool isBigBomb => IsBomb(BombType.BigBomb2x2);
    /// <summary>
    /// The type must be tested too, since the same number means something else elsewhere: a button
    /// keeps its id there, a honey jar its own kind.
    /// </summary>
    bool IsBomb(BombType kind) => isBomb && subType == (int)kind;

    public bool isFish => type == ElementType.Fish;
    public bool isHorizontalFish => IsFish(BombType.Horizontal);
    public bool isVerticalFish => IsFish(BombType.Vertical);
    public bool isStripedFish => isHorizontalFish || isVerticalFish;
    public bool isSquareFish => IsFish(BombType.Square);
    bool IsFish(BombType kind) => isFish && subType == (int)kind;

    /// <summary>
    /// Holds for bombs of each kind, the big one included, though that one has no combo of its own
    /// below.
    /// </summary>
    public bool isComplex => isBomb || isFish;

    // ---- what others may do with it

    /// <summary>What it counts as when it is swapped with a special piece.</summary>
    public ElementCombo combo
    {
        get
        {
            // What can't be swapped at all gives None, while Invalid is for what can be swapped
            // but makes no combination.
            if (!Has(Trait.Swappable)) return ElementCombo.None;
            // Fly mobs and fish have ElimByMatch in their rows of ElementKind, so they must be
            // told apart before the last line, which would call them Normal.
            if (isFlyMob) return ElementCombo.Invalid;
            if (isFish) return ElementCombo.Fish;
            if (isStripedBomb) return ElementCombo.Striped;
            if (isSquareBomb) return ElementCombo.Square;
            if (isCrossBomb) return ElementCombo.Cross;
            if (isColorBomb) return ElementCombo.Color;
            if (isDyeBomb) return ElementCombo.Dye;
            // A jelly ends here as Normal; a cupcake, whose row has no ElimByMatch, as Invalid.
            return isElimByMatch ? ElementCombo.Normal : ElementCombo.Invalid;
        }
    }

    /// <summary>
    /// The range goes by the order of the enum's numbers, so a colour put between these two would
    /// be let in. A piece that matches is judged by colour alone, fish too; of the others only
    /// bombs pass.
    /// </summary>
    public bool isSwappableWithColorBomb() => isMatchElement ? color is >= ElementColor.Red and <= ElementColor.MagicMirror : isBomb;

    /// <summary>A mushroom would look the same in any colour.</summary>
    public bool CanDyeing() => isMatchElement && type != ElementType.Mushroom;

    /// <summary>
    /// Marked jellies are left out, unlike plain ones. CellModel.CanBubbled asks this last, after
    /// it has made sure of a resting piece with no obstacle over it.
    /// </summary>
    public bool CanBubbleWrapped() => !isBigBomb && type is ElementType.Jelly or ElementType.Bomb or ElementType.Gift or ElementType.Fish or ElementType.MusicNote;

    /// <summary>Pieces with the same one match.</summary>
    public string GetMatchKey() => color.ToString();

    /// <summary>
    /// False for a null cell and for one without a piece.
    /// </summary>
    public static bool VerifyRedCarpetRollsFilter(CellModel? cell) => cell?.element is { type: ElementType.RedCarpetRolls };
}

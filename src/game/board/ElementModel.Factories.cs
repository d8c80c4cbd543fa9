/*
 * Makes pieces and blockers by name, so that callers needn't know which type, subtype and colour
 * stand for what they want. What a method doesn't pass on, such as the hits of a bomb, is left to
 * the constructor's defaults.
 */
namespace Brisklume;

public sealed partial class ElementModel
{
    public static ElementModel CreateJelly(ElementColor color) => new(ElementType.Jelly, color: color);
    public static ElementModel CreateMarkedJelly(ElementColor color) => new(ElementType.MarkedJelly, color: color);
    /// <summary>
    /// Popcorn has no type of its own: it is a purple jelly. CellModel.VerifySpawnPopcorn turns
    /// purple down, so popcorn isn't picked to become popcorn again.
    /// </summary>
    public static ElementModel CreatePopcorn() => CreateJelly(ElementColor.Purple);
    public static ElementModel CreateMarkedPopcorn() => CreateMarkedJelly(ElementColor.Purple);
    public static ElementModel CreateBomb(BombType kind, ElementColor color) => new(ElementType.Bomb, (int)kind, color);
    /// <summary>
    /// The subtype is a bomb's kind, which isStripedFish and isSquareFish read back.
    /// </summary>
    public static ElementModel CreateFish(ElementColor color, BombType kind) => new(ElementType.Fish, (int)kind, color);
    public static ElementModel CreateWaffle(int hp) => new(ElementType.Waffle, hp: hp);
    public static ElementModel CreateMiceHolder(int hp) => new(ElementType.MiceBox, hp: hp);
    /// <summary>
    /// The id is kept as the subtype, so it is no kind of button.
    /// </summary>
    public static ElementModel CreateButtonElement(int hp, int id) => new(ElementType.Button, id, hp: hp);
    public static ElementModel CreateAlternater(int subType) => new(ElementType.Alternater, subType);
    public static ElementModel CreateCottonCandy() => new(ElementType.CottonCandy);
    public static ElementModel CreateCupCake() => new(ElementType.CupCake);
    public static ElementModel CreateTrainTicket() => new(ElementType.TrainTicket);
    public static ElementModel CreateGift(ElementColor color, GiftType kind, int hp) => new(ElementType.Gift, (int)kind, color, hp);
    public static ElementModel CreateHoneyJar(HoneyJarType kind) => new(ElementType.HoneyJar, (int)kind);
    public static ElementModel CreateFlyMob(ElementColor color) => new(ElementType.FlyMob, color: color);
    public static ElementModel CreateFireWork(int hp) => new(ElementType.FireWork, hp: hp);
    /// <summary>
    /// A red music note: isMusicNote holds for it too, and it behaves by that type's row in
    /// ElementKind.
    /// </summary>
    public static ElementModel CreateCannonBall() => new(ElementType.MusicNote, color: ElementColor.Red);
    public static ElementModel CreateMushroom() => new(ElementType.Mushroom);
}

namespace Brisklume;

// The numbers of these stand in level files.

/// <summary>What can occupy cells of the board; also names the kind of a level target.</summary>
public enum ItemType { None, Collection, Addition, Element, Obstacle, OutElement, Jam = 7 }

public enum AdditionType { None, IceLayer, Honey, Cloud, Tiles, RedCarpet }

public enum ObstacleType { None, Pretzel, Bubble, Chain, Container, IceBlock }

public enum CollectionType { None, ToyUnicorn, ToyDuck, Mice, Antique, Bear = 101 }

public enum ElementType
{
    None, Jelly, Bomb, CupCake, Waffle, HoneyJar, MusicNote, JamJar, PopcornBucket, BubbleNozzle, CottonCandy, Button,
    WaterPot, Treasure, Lock, PowerSupply, Lampe, Book, AntiqueBox, CottonCandyCreator, AddStep, Stone, ColorCopier,
    Climber, EndlessWell, Alternater, Mushroom, MiceBox, Clock, Umbrella, Table, Lamp, CuckooClock, Door, Key, Statue,
    Telephone, Lawnmower, MarkedJelly, RedCarpetRolls, TrainTicket, TrainCarriage, TrainStation,
    FireWork = 99, Gift = 101, Fish = 102, FlyMob = 105, Mob = 106, Fairy = 110, Lollipop = 111, FairyDestination = 112,
}

public enum ElementColor { None, Red, Blue, Green, Yellow, Purple, Brown, Pink, MagicMirror, AlternaterColor, MushroomColor, Popcorn }

/// <summary>Sub-types of bombs and fish.</summary>
public enum BombType { None, Horizontal, Vertical, Square, Color, Dye, Cross, EightDirection, BigBomb2x2 }

public enum GiftType { None, Item, Bobm, Fish }

public enum MusicNoteType { None, SixteenthNote, EighthNote, GClef }

/// <summary>Jellies of a colour group get their colour together.</summary>
public enum JellyType { Normal, ColorGroup }

public enum WaffleType { Normal, Target }

public enum HoneyJarType { None, Horizontal, Vertical }

/// <summary>What a piece counts as in a swap of two special ones. Some share a number, so these have no names to print.</summary>
[Flags]
public enum ElementCombo { None = -1, Invalid = 0, Bomb = 1, Normal = 2, Fish = 2, Square = 4, Striped = 8, Cross = 16, Color = 32, Dye = 32 }

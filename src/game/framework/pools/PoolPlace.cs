namespace WqKit;

/// <summary>Where a pool is needed. A global pool belongs to every place and lives for the whole run.</summary>
[Flags]
public enum PoolPlace { None = 0, Map = 1, Level = 2, Global = 4095 }

/// <summary>Where a template comes from.</summary>
public enum PoolObjectResource { Resource = 0, AssetsBundle = 1 }

/// <summary>The family of board pieces that a pool serves. It decides on the pool's size in a level.</summary>
public enum PoolGroup
{
    Default = 0,
    MiceBox = 10, MiceBox_hp1 = 11, MiceBox_hp2 = 12, MiceBox_hp3 = 13, MiceBox_hp4 = 14,
    Book = 20,
    Pretzel = 30, Pretzel_hp1 = 31, Pretzel_hp2 = 32, Pretzel_hp3 = 33, Pretzel_hp4 = 34, Pretzel_hp5 = 35,
    Ice = 40, Addition = 50, Cake = 60, Invelop = 70, AntiqueBox = 80, Stone = 90, CottonCandy = 100, ColorCopier = 110,
    FireWork = 120, MagicMirror = 130, Table = 140, Lamp = 150, Tile = 160, CuckooClock = 170, Door = 180, Statue = 190,
    Telephone = 200, Lawnmower = 210, RedCarpet = 220, MarkedJelly = 230,
}

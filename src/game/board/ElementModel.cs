using System.Collections.Concurrent;
using WqKit;

namespace Brisklume;

/// <summary>
/// What stands in the middle layer of a cell: an ordinary piece, a special one, something to collect or a blocker. What it can do is
/// settled when it is made, by its <see cref="ElementKind"/> and by what is special about it.
/// </summary>
public sealed partial class ElementModel : ItemModel
{
    /// <summary>Hit points in a level from which on they tell the countdown of a trigger.</summary>
    const int CountdownOffset = 100;

    /// <summary>These stay when an element becomes another of its type.</summary>
    const Trait LastingTraits = Trait.Invincible | Trait.ElimByFireWork | Trait.SupportMoveToLawnmower | Trait.BlockConveyor | Trait.Trigger | Trait.MultiSideElim;

    ElementColor _color;
    int _triggerCD;

    public ElementType type { get; private set; }

    /// <summary>A <see cref="BombType"/>, <see cref="GiftType"/>, <see cref="MusicNoteType"/> and so on; for others a number of their own.</summary>
    public int subType;

    public ElementColor color
    {
        get => _color;
        set
        {
            if (_color == value) return;
            _color = value;
            name = CreateName();
        }
    }

    /// <summary>The colour and the number that a book shows.</summary>
    public ElementColor targetColor;
    public int targetNum;

    /// <summary>Jellies of one group get one colour when the board is filled.</summary>
    public int colorGroupId;

    public Direction direction;

    /// <summary>It was made by the trail of a colour bomb.</summary>
    public bool isMadeByRainbow;

    /// <summary>Of a lawnmower alone.</summary>
    public LawnmowerProgress? progress { get; private set; }

    /// <summary>The next hit takes nothing off it.</summary>
    public bool notElim;

    /// <summary>A fly mob or a cuckoo clock is spared for a round.</summary>
    public bool recoverHp;

    public ElementModel(ElementConfig conf)
        : this(conf.type, conf.subType, conf.color, conf.hp, conf.rowSpan, conf.colSpan, conf.targetColor, conf.targetNum, conf.colorGroupId, conf.direction) { }

    public ElementModel(ElementType type, int subType = 0, ElementColor color = ElementColor.None, int hp = 1, int rowSpan = 1, int colSpan = 1,
        ElementColor targetColor = ElementColor.None, int targetNum = 0, int colorGroupId = 0, Direction direction = Direction.None)
    {
        (this.type, this.subType, _color) = (type, subType, color);
        (this.targetColor, this.targetNum, this.colorGroupId, this.direction) = (targetColor, targetNum, colorGroupId, direction);
        SetSize(rowSpan, colSpan);
        ChooseOrientation();
        _color = ChooseColor(color);
        InitProperties();
        InitHp(hp);
        name = CreateName();
    }

    /// <summary>Lines and honey that go no certain way in the level go either way.</summary>
    void ChooseOrientation()
    {
        if (subType != 0) return;
        if (type == ElementType.Bomb) subType = (int)(Rng.Value < 0.5f ? BombType.Horizontal : BombType.Vertical);
        if (type == ElementType.HoneyJar) subType = (int)(WqRandom.GetRandomInt(0, 99) % 2 == 0 ? HoneyJarType.Horizontal : HoneyJarType.Vertical);
    }

    ElementColor ChooseColor(ElementColor given) => type switch
    {
        ElementType.Mushroom => ElementColor.MushroomColor,
        ElementType.Alternater => ElementColor.None,
        ElementType.Bomb when isColorBomb || GameConfig.VUZ_TYPE == 0 && (isStripedBomb || isSquareBomb || isCrossBomb) => ElementColor.None,
        _ => given,
    };

    void InitProperties()
    {
        var kind = ElementKind.Of(type);
        traits |= kind.Traits;
        maxHp = isSteady ? 1 : GameConfig.GetMaxHP(type, subType);
        if (kind.Span is { } span) SetSize(span, span);
        forbiddenRecieveDelayTime = type == ElementType.Lawnmower && direction == Direction.Down ? 1.1f : kind.ClosedFor;
        if (isColorBomb) Set(Trait.ElimByBomb, LevelSetConfig.Current.IsColorBombTirggerByBomb);
        if (isBigBomb)
        {
            // It stands where it is, and its end takes the whole board.
            SetSize(2, 2);
            Set(Trait.Swappable | Trait.Movable, false);
            forbiddenRecieveDelayTime = GameConfig.COLOR_COLOR_EXPLODE_DELAY + GameConfig.COLOR_COLOR_EXPLODE_TIME;
        }
        if (type == ElementType.Alternater && subType == 0) isInvincible = true;
    }

    void InitHp(int given)
    {
        // Its first hit opens a stone to its neighbours.
        if (type == ElementType.Stone && given < maxHp) isSideElimByMatch = true;
        if (isUmbrella)
        {
            InitUmbrella();
            return;
        }
        StartWithHp(isSteady || isSquareBomb ? 1 : isFlyMob ? maxHp : given);
        if (type == ElementType.Lawnmower) progress = new(this);
        ResetTriggerCD();
        if (given >= CountdownOffset) triggerCD = given - CountdownOffset;
    }

    /// <summary>After its sub-type has changed.</summary>
    public void ResetProperties()
    {
        traits &= LastingTraits;
        InitProperties();
    }

    /// <summary>A magic mirror turns into a special piece and keeps its colour.</summary>
    public void BecomeBomb(BombType kind)
    {
        (type, subType) = (ElementType.Bomb, (int)kind);
        ResetProperties();
        name = CreateName();
    }

    /// <summary>Pieces come and go all the time, and few kinds of them.</summary>
    static readonly ConcurrentDictionary<(ElementType type, int subType, ElementColor color), string> Names = [];

    string CreateName() => Names.GetOrAdd((type, subType, color), static of =>
    {
        var part = of.type switch
        {
            ElementType.MusicNote => ((MusicNoteType)of.subType).ToString(),
            ElementType.Gift when of.subType != 0 => ((GiftType)of.subType).ToString(),
            ElementType.Bomb => ((BombType)of.subType).ToString(),
            _ => "",
        };
        return $"{of.type}{part}{(of.color == ElementColor.None ? "" : of.color.ToString())}";
    });

    /// <summary>The template of its view.</summary>
    public string GetResPath() => $"Level/Elements/Spine{type}" + type switch
    {
        ElementType.TrainStation => subType switch { 1 => "_Left", 2 => "_Up", 3 => "_Right", _ => "_Down" },
        ElementType.TrainCarriage => subType > 1 ? "_Tail" : "_Head",
        _ => "",
    };

    // ---- being hit

    public void Eliminate()
    {
        if (isInvincible) return;
        hp--;
        triggerCD--;
    }

    public bool isTrigger => Has(Trait.Trigger);

    /// <summary>The hits that are still missing before a trigger acts; 0 for anything else.</summary>
    public int triggerCD
    {
        get => _triggerCD;
        set
        {
            if (isTrigger) _triggerCD = value;
        }
    }

    public bool isReadyToTrigger => isTrigger && triggerCD <= 0;

    public void ResetTriggerCD() => triggerCD = ElementKind.Of(type).MaxHp;

    public bool allowMultiSideElim => Has(Trait.MultiSideElim);

    public override bool isSwappable => base.isSwappable && !isLittleMushroom;
    public override bool isMovable => base.isMovable && !isLittleMushroom;
    public override bool isElimByMatch => base.isElimByMatch && !isLittleMushroom;
    public override bool isElimByBomb => base.isElimByBomb && !isLittleMushroom;

    public override bool isSideElimByMatch
    {
        get => base.isSideElimByMatch && !isLittleMushroom;
        set => base.isSideElimByMatch = value;
    }

    public override bool CanUseProp(PropsType prop)
    {
        if (prop != PropsType.Spoon || isDead) return false;
        return Has(Trait.ElimBySpoon) || isColorBomb || type == ElementType.Lamp && hp != 1 || type == ElementType.TrainCarriage && subType == 1
            || isTrigger && triggerCD > 0 || isElimByBomb && !isSteady && !isInvincible;
    }

    public override string ToString() => $"{name}: [{row}_{col}],[{rowSpan}_{colSpan}]";
}

namespace Brisklume;

// What may happen to a cell, as its layers allow it.
public sealed partial class CellModel
{
    public bool available => enable && !isShaft;
    public bool isAvailable => isEnabled && !isShaft;

    // ---- what is there

    public bool HasElement => element != null;
    public bool HasObstacle => obstacle != null;
    public bool HasAddition => addition != null;
    public bool HasCollection => collectionModel != null;
    public bool HasConveyor => conveyor != null;
    public bool HasRoadNode => roadNodeModel != null;
    public bool HasDyeRug => dyeRug != null;
    public bool HasCurtain => curtain != null;
    public bool HasGenerator => generatorId != -1;
    public bool HasBackground => HasConveyor || HasDyeRug;
    public bool HasBubble => obstacle is { type: ObstacleType.Bubble };
    public bool HasChain => obstacle is { type: ObstacleType.Chain };
    public bool HasMice => collectionModel is { type: CollectionType.Mice };

    public bool isEmpty => available && !HasObstacle && !HasElement;
    public bool isCompletelyEmpty => isEmpty && !HasAddition;

    /// <summary>A piece that neither falls nor is about to die.</summary>
    public bool HasStableElement => element is { isMoving: false, isElimLocked: false };
    public bool HasComplexElement => element is { isComplex: true };
    public bool HasTriggerableBomb => element is { isStripedBomb: true } or { isSquareBomb: true } or { isCrossBomb: true };

    /// <summary>A large piece stands here with its bottom left cell, or with another one.</summary>
    public bool IsBigElementCellAnchor => element is { isRanged: true } big && big.position == pos;
    public bool HasBigElementCellAndNotAnchor => element is { isRanged: true } big && big.position != pos;

    /// <summary>The bottom left of the nine cells under a curtain.</summary>
    public bool isCellInCurtainLeftCornor => curtain != null && curtain.position == pos;

    public bool isTeleporter => teleporterId > 0;
    public bool isInTeleporter => isTeleporter && teleporterId % 2 != 0;
    public bool isOutTeleporter => isTeleporter && teleporterId % 2 == 0;

    // ---- moving

    /// <summary>Two near twins: one asks whether the cell is in play, the other whether it takes part in swaps.</summary>
    public bool swapable => available && HasSwappableLayers;
    public bool isSwappable => isAvailable && HasSwappableLayers;

    bool HasSwappableLayers => obstacle is null or { isSwappable: true } && element is { isSwappable: true } && !IsKeptByCurtain;

    /// <summary>A closed curtain keeps its pieces, but for a shuffle that finds no way without them.</summary>
    bool IsKeptByCurtain => curtain is { isOpen: false } && !(Engine.IsInstantiated && Engine.Instance.round.shuffleType == ShuffleType.ContainCellsUnderCurtains);

    public bool moveable => available && obstacle is null or { isMovable: true } && element is { isMovable: true, isMoving: false };
    public bool isBlockMove => obstacle is { isMovable: false } || element is { isMovable: false };

    /// <summary>Stops the belt that it lies on. A large piece would be torn apart.</summary>
    public bool isBlockConveyor => element is { isBlockConveyor: true } or { isRanged: true } || obstacle is { isBlockConveyor: true } || addition is { isBlockConveyor: true };
    public bool CanShuffle => !HasObstacle && element is { isJelly: true } && !IsKeptByCurtain;

    /// <summary>Pieces don't slide from here to the side.</summary>
    public bool Reverse => obstacle is { isReverse: true };

    /// <summary>Whether pieces of another cell may slide into this one from the side.</summary>
    public bool HasValidDirectionTobeSlideBy(CellModel other)
    {
        if (Vector2.DistanceSquared(direction, other.direction) < 1e-10f) return true;
        var both = direction + other.direction;
        return row - other.row == (int)both.Y && col - other.col == (int)both.X;
    }

    /// <summary>A working generator from which a stream begins.</summary>
    public bool CanBreakBubble => prev == null && HasGenerator && generatorEnable;

    // ---- matching

    public bool matchable => available && element is { isMoving: false, isElimLocked: false, isElimByMatch: true };
    public bool eliminateable => available && element is { isElimByMatch: true };
    public bool sideEliminateable => available && element is { isSideElimByMatch: true };

    public bool CanMatch(ElementType type, ElementColor color) =>
        matchable && !matched && color != ElementColor.None && color == element!.color;

    /// <summary>The colour that can be seen.</summary>
    public ElementColor showedColor => obstacle is { isCoverColor: true } ? ElementColor.None : element?.color ?? ElementColor.None;
    public ElementColor showedJellyColor => element is { IsJellyOrMarkedJelly: true } ? showedColor : ElementColor.None;

    /// <summary>The next hit clears it, and so a special piece may be born here.</summary>
    public bool CanCellFormComplex => CanElimateToDead && element is { isSquareBomb: false, isGift: false };
    public bool CanElimateToDead => element is { hp: 1 } && obstacle is null or { isPassElim: true };
    public bool CanDelayFormComplex => CanElimateToDead && element is { isSquareBomb: true };

    /// <summary>Special pieces before others, in the order of their power.</summary>
    public int weight => element is { isBomb: true } bomb ? bomb.subType * 10 : 0;

    // ---- being hit

    public bool explodeable => available && element is { isElimByBomb: true };
    public bool isElimByMatch => obstacle is not { isCoverColor: true } && element is { isElimByMatch: true };
    public bool isElimByBomb => ((ItemModel?)obstacle ?? element ?? (ItemModel?)addition) is { isElimByBomb: true };
    public bool isCrushable => available && HasAddition;
    public bool isBlockStripedBomb => ((ItemModel?)obstacle ?? element) is { isBlockStripedBomb: true };

    public bool isSideElimByPoint => obstacle switch
    {
        { isSideElimByPoint: true } => true,
        { isElimBySideElimDown: false } => false,
        _ => element is { isSideElimByPoint: true },
    };

    public bool isSideElimByMatch => obstacle switch
    {
        null => element is { isSideElimByMatch: true },
        { isSideElimByMatch: true } or { type: ObstacleType.Container } => true,
        _ => obstacle.isElimBySideElimDown && element is { isSideElimByMatch: true },
    };

    // ---- being changed by pieces and boosters

    public bool CanBubbled => available && !CanBreakBubble && !HasObstacle && HasStableElement && element!.CanBubbleWrapped();
    public bool CanHoney => available && !HasFixedBlocker && !HasAddition;
    public bool CanJam => available && !HasFixedBlocker && !hasJam;
    bool HasFixedBlocker => element is { isSteady: true, isMovable: false, isSwappable: false };

    public bool honeyJarTarget => !HasObstacle && element is { isBomb: true, isBigBomb: false } or { IsJellyOrMarkedJelly: true };
    public bool flyMobTarget => honeyJarTarget;

    public bool CanHideMice => element is { isMiceHolder: true, hp: > 0 };
    public bool CanHideNewMice => CanHideMice && !HasMice && mouseState != MouseState.MouseMoving;

    public bool CanUseProp(PropsType prop)
    {
        if (!available || !HasObstacle && !HasElement && !HasAddition) return false;
        return prop switch
        {
            PropsType.Spoon => curtain is null or { isOpen: true }
                && (obstacle?.CanUseProp(prop) ?? (element?.CanUseProp(prop) == true || addition?.CanUseProp(prop) == true)),
            PropsType.Cross or PropsType.ColorBomb => isElimByMatch && element is { isBomb: false },
            PropsType.Add5Moves => true,
            _ => false,
        };
    }

    // ---- filters for searches

    public static bool VerifySwapable(CellModel cell) => cell.swapable;
    public static bool VerifyMatchable(CellModel cell) => cell.matchable;
    public static bool VerifyMoveable(CellModel cell) => cell.moveable;
    public static bool VerifyEliminateable(CellModel cell) => cell.eliminateable;
    public static bool VerifySideEliminateable(CellModel cell) => cell.sideEliminateable;
    public static bool VerifyBubbleWrapped(CellModel cell) => cell.CanBubbled;
    public static bool VerifyHasDyeRug(CellModel cell) => cell is { available: true, HasDyeRug: true };
    public static bool VerifyHasConveyor(CellModel cell) => cell is { available: true, HasConveyor: true };
    public static bool VerifySpawnPopcorn(CellModel cell) => cell.HasFreePiece && cell.element is { isJelly: true, color: not ElementColor.Purple };
    public static bool VerifySpawnPopcornMarkedJelly(CellModel cell) => cell.HasFreePiece && cell.element is { isMarkedJelly: true, color: not ElementColor.Purple };
    bool HasFreePiece => available && !HasObstacle;
}

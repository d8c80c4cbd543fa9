namespace Brisklume;

/// <summary>Whether pieces under closed curtains take part in a shuffle.</summary>
public enum ShuffleType { Normal, ContainCellsUnderCurtains }

/// <summary>What has happened in the current round. Each blocker's turn comes once a round; its mark stays until the round ends.</summary>
public sealed class RoundInfo
{
    /// <summary>How many rounds have begun.</summary>
    public int step { get; private set; }

    public bool isHoneyJarCreate, isFlyMobActioned, isBubbleMoved, isClimberMoved, isClimberGenerated, isCottonSprawled, isDyeRugsTakEffect,
        isConveyorMoved, isAlternaterChanged, isLittleMushroomGrowuped, isClockChecked, isCuckooClockCountDown, isTelephoneRinged, isCurtainSwitched;

    /// <summary>The camera went on to the next part of the board.</summary>
    public bool isCameraMoved;

    /// <summary>What began the round: a booster; a swap or a tapped bomb.</summary>
    public bool isUsedPropThisRound, isSwapDoneThisRound;

    public bool isCottonEliminated, isAnyBombExploded;

    /// <summary>Cascades, and batches of bombs that went off by themselves at the end of the level.</summary>
    public int collapseTimes, jammingTimeAutoBombTimes;

    /// <summary>Nothing more begins by itself.</summary>
    public bool isEnding;

    public ShuffleType shuffleType;

    public void Start() => step++;

    public void End()
    {
        isHoneyJarCreate = isFlyMobActioned = isBubbleMoved = isClimberMoved = isClimberGenerated = isCottonSprawled = isDyeRugsTakEffect =
            isConveyorMoved = isAlternaterChanged = isLittleMushroomGrowuped = isClockChecked = isCuckooClockCountDown = isTelephoneRinged =
            isCurtainSwitched = isCameraMoved = isUsedPropThisRound = isSwapDoneThisRound = isCottonEliminated = isAnyBombExploded = isEnding = false;
        collapseTimes = jammingTimeAutoBombTimes = 0;
        shuffleType = ShuffleType.Normal;
    }
}

namespace Brisklume;

/// <summary>What fish prefer in the level being played.</summary>
public sealed class FishTargetFinderModel(FishTargetFinderConfig conf)
{
    public bool priorityBasedOnRemainNum { get; } = conf.priorityBasedOnRemainNum;
    public ObstacleType forcedObstacle { get; } = conf.forcedObstacleType;
    public ElementType forcedElement { get; } = conf.forcedElementType;
}

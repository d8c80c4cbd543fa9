namespace Brisklume;

/// <summary>What the level still wants to be collected; if so configured, the more of it the sooner.</summary>
public abstract class CollectTargetFinder(LevelModel lModel, bool confDynamicPriority) : TargetFinder(COLLECT_TARGET)
{
    const int MostCounted = 99;

    protected int GetRemainNum(ItemType item, int type, ElementColor color) => lModel.CheckThenGetRemainNumOfTarget(item, type, color);

    protected int GetPriority(int remain) => remain <= 0 ? Unwanted : confDynamicPriority ? Priority + Math.Min(remain, MostCounted) : Priority;
}

namespace Brisklume;

/// <summary>A start booster as the player has it: how many, whether it is still closed, and whether it is taken along.</summary>
public record struct StartPropModel(StartPropType type, int tmpNum)
{
    public bool locked, isUsed;

    /// <summary>While it is closed, those that every new player gets with it don't count.</summary>
    public readonly int num => locked ? tmpNum - PropConfig.Current.GetPropInitNum(type) : tmpNum;
}

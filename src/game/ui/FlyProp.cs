namespace Brisklume;

/// <summary>An icon of a reward that can fly to where it is counted. A copy flies; the icon stays.</summary>
public class FlyProp : Component
{
    /// <summary>What was won; set by the box that shows it.</summary>
    [Runtime] public SystemAwardItem? item;

    /// <summary>The booster that is shown, if it is one.</summary>
    public StartPropType startPropType;

    /// <summary>The curve template that it flies along, and the template of what it trails behind; none: those for its kind.</summary>
    public string? customCurve, customParticle;

    /// <summary>Seconds; not above 0: as long as the curve is.</summary>
    public float customFlyTime;

    /// <summary>The size that it has when it arrives.</summary>
    public Vector2 targetScale = Vector2.One;

    /// <summary>Counts down the coins that have not left yet.</summary>
    public Text? labelCoinReward;

    /// <param name="flyItemGenerateOver">Called when the copy has been made, or the last of several.</param>
    /// <param name="addDelayInfo">The counter waits until it arrives.</param>
    public virtual void Fly(Action? flyItemGenerateOver, Action? flyOver, string? particlePath, bool addDelayInfo)
    {
        CheckTargetScale();
        FlyPropsManager.current?.Fly(this, flyItemGenerateOver, flyOver, particlePath, addDelayInfo);
    }

    public virtual void Fly(Action? flyItemGenerateOver, Action? flyOver) => Fly(flyItemGenerateOver, flyOver, null, true);

    public virtual void Fly() => Fly(null, null);

    /// <summary>The count of the reward changes on the way, but not for others who hold it. What has no counter shrinks away.</summary>
    public void CheckTargetScale()
    {
        if (item == null) return;
        var subType = item.type == SysteItemType.StartProp && startPropType is > StartPropType.None and < StartPropType.Count ? startPropType : item.subType;
        item = new(item.type, subType, item.num) { trackSource = item.trackSource };
        if (item.type is not (SysteItemType.Energy or SysteItemType.UnlimitEnergy or SysteItemType.BeachActivityEnergy or SysteItemType.Diamond or SysteItemType.Star))
            targetScale = new(0.1f);
    }
}

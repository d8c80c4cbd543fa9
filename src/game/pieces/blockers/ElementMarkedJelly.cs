namespace Brisklume;

/// <summary>A jelly with a seal. It also counts as a plain one of its colour.</summary>
public sealed class ElementMarkedJelly : Element
{
    /// <summary>The plain one flies to the bar as well.</summary>
    public void ShowCollectAnimOriginal(int targetIndex) => FlyToTarget(targetIndex, new("still", Tail: Trail));

    /// <summary>Where nobody asks for seals they burst.</summary>
    public override void OnHPChange()
    {
        base.OnHPChange();
        if (!(LevelController.current?.level?.CheckThenGetRemainNumOfTarget(ItemType.Element, (int)ElementType.MarkedJelly, element!.color) > 0))
            EffectController.current?.ShowEffectAndDestroy("Effects/Particle/brick_eliminate/PillowTags_eliminate", row, col, duration: 2);
    }
}

namespace Brisklume;

/// <summary>One step of a shake: how far in cells, and how long.</summary>
public readonly record struct ElementShakeInfo(Vector2 direction, float time);

[Unbuilt("the views of pieces")]
public class Element : ItemView
{
    public bool CanShowFallingOrDroppedAnim => false;
    public void ShowFallingAnim(Vector2 direction) { }
    public void ShowDroppedAnim(Vector2 direction) { }

    /// <summary>Hidden by the edge of the board from now on, and until it has come in.</summary>
    public void BeginMaskedMove() { }
    public void EndMaskedMove() { }

    public void ShowGroup() { }
    public void ShowBombAnim() { }
    public void ShowTriggerAnim() { }
    public void OnTriggerCDChange() { }
    public void PlayAffectedAni() { }
    public void ShakeSlightly(ElementShakeInfo[] steps) { }
}

[Unbuilt("the fairy's ship")]
public sealed class ElementFairy : Element
{
    public void OnRoundEnded() { }
    public void OnRoadCleaned() { }
}

[Unbuilt("lawnmowers")]
public sealed class ElementLawnmower : Element
{
    public void FullProgressValue() { }
}

[Unbuilt("marked jellies")]
public sealed class ElementMarkedJelly : Element
{
    public void ShowOriginalCollected(int targetIndex) { }
}

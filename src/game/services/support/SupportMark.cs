namespace Brisklume;

/// <summary>Marks a way to the support while an answer waits there.</summary>
public sealed class SupportMark : Component
{
    [Authored] SceneObject _mark;

    protected override void OnUpdate()
    {
        if (_mark.ActiveSelf != VuzHelpshift.hasNewMessage) _mark.SetActive(!_mark.ActiveSelf);
    }
}

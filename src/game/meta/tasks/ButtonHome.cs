namespace Brisklume;

/// <summary>The way to the tasks. A mark on it tells that there are new ones.</summary>
public sealed class ButtonHome : Component
{
    public SceneObject caution = null!;

    protected override void OnUpdate()
    {
        var isNew = GameManager.Instance?.User is { NewTaskAvailable: true };
        if (isNew != caution.ActiveSelf) caution.SetActive(isNew);
    }
}

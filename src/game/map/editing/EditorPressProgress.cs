namespace Brisklume;

/// <summary>Fills round the pointer while the player holds a thing whose looks can be chosen.</summary>
public sealed class EditorPressProgress : Component
{
    public Image bar;

    public static EditorPressProgress? Current { get; private set; }

    protected override void OnCreate()
    {
        Current = this;
        Hide();
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Current, this)) Current = null;
    }

    public void Show(Vector2 screen)
    {
        Object.Position = Object.GetInParents<Canvas>()!.SeenBy!.ToWorld(screen);
        UpdatePrograss(0);
        Object.SetActive(true);
    }

    public void UpdatePrograss(float progress) => bar.Fill = progress;
    public void Hide() => Object.SetActive(false);
}

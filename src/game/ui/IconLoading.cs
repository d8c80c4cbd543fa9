namespace Brisklume;

/// <summary>Turns clockwise for as long as something loads.</summary>
public sealed class IconLoading : Component
{
    /// <summary>Degrees in a second.</summary>
    public float speed = 360;

    protected override void OnUpdate() => Object.LocalRotation = Rotations.AboutZ((float)(-speed * Clock.SceneTime % 360));
}

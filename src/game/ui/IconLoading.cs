namespace Brisklume;

/// <summary>Turns clockwise all the time: quickly while something loads, slowly as rays of light.</summary>
public sealed class IconLoading : Component
{
    /// <summary>Degrees in a second.</summary>
    public float speed = 360;

    protected override void OnUpdate() => Object.LocalRotation = Rotations.AboutZ((float)(-speed * Clock.SceneTime % 360));
}

namespace Brisklume;

/// <summary>Sends the camera on to the next part of the board, and waits until it is there.</summary>
public sealed class CameraMoveCmd(GridCamera camera, GridCameraPointConfig target) : BaseCommand
{
    public override void Start() => camera.LookAt(target);

    public override void Update(float deltaTime)
    {
        if (!camera.isMoving) Done();
    }
}

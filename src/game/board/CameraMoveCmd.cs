namespace Brisklume;

/// <summary>Sends the camera on to the next part of the board, and waits until it is there.</summary>
[Unbuilt("the camera's way: so far it jumps")]
public sealed class CameraMoveCmd(GridModel grid, GridCameraPointConfig target) : BaseCommand
{
    public override void Update(float deltaTime)
    {
        grid.cameraInfo.curCameraTarget = target.predefinedId;
        grid.activeRange = target.cellRangeBelongToThisPoint;
        Done();
    }
}

using WqKit;

namespace Brisklume;

/// <summary>Keeps an effect as large on the screen as it was designed, however much of a level the camera shows.</summary>
public sealed class ParticleScaleAdapter : Component
{
    const float DesignedCameraSize = 9.589852f;

    protected override void OnStart()
    {
        var scale = 1f;
        if (Camera.Main is { } camera)
        {
            if (GameManager.Instance is { isLevelScene: true }) scale = camera.Size / DesignedCameraSize;
            if (camera.Get<CameraAdapter>() is { cameraScales: not 0 and var narrower }) scale /= narrower;
        }
        Object.LocalScale = new(scale);
        foreach (var ribbon in Object.GetAllInChildren<Ribbon>()) (ribbon.StartWidth, ribbon.EndWidth) = (ribbon.StartWidth * scale, ribbon.EndWidth * scale);
    }
}

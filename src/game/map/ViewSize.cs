namespace Brisklume;

/// <summary>How far the camera of a map goes, in its own space.</summary>
[Authored]
public record struct ViewSize()
{
    public float viewWidthMin, viewWidthMax, viewHeightMin, viewHeightMax;
    public float cameraZ = -100;

    /// <summary>Half the height that it shows; 0: as usual.</summary>
    public float cameraMinOrthographicSize, cameraMaxOrthographicSize;

    public readonly float Nearest => cameraMinOrthographicSize > 0.00001f ? cameraMinOrthographicSize : 3.5f;
    public readonly float Farthest => cameraMaxOrthographicSize > 0.00001f ? cameraMaxOrthographicSize : 8.5f;
}

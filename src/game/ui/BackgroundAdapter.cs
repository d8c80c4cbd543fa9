/*
 * Scales background sprites to the camera's view in two ways. BackgroundAdapter does it each time
 * the camera adapter's size event comes, and covers the view without distorting the picture.
 * UIBackgroundAdjustor measures the main camera in OnStart and applies its FitterPattern then; a
 * later call of SetBackgroundSize reuses that measured size.
 */
using WqKit;

namespace Brisklume;

/// <summary>Keeps a background over the whole view, whatever the window's shape.</summary>
public sealed class BackgroundAdapter : Component
{
    [Authored] Sprite? _sprite;

    protected override void OnCreate()
    {
        _sprite ??= Object.Get<Sprite>();
        EventManager.RegisterEvent<Camera>(CameraAdapter.CAMERA_ADAPTOR_SIZE_CHANGED, Adapt);
    }

    protected override void OnDestroy() => EventManager.UnregisterEvent<Camera>(CameraAdapter.CAMERA_ADAPTOR_SIZE_CHANGED, Adapt);

    public void Adapt(Camera? camera)
    {
        if (camera == null || _sprite?.Picture is not { Size: { X: > 0, Y: > 0 } pixels }) return;
        var size = pixels / Picture.PixelsPerUnit;
        var screen = (float)Screen.Width / Screen.Height;
        // The side that would fall short decides. With a view 10 high and a screen ratio of 1.5, a
        // picture of 10 by 5 has ratio 2, so its height counts: 10 / 5 = 2 makes it 20 by 10, over
        // a view of 15 by 10.
        var scale = size.X / size.Y > screen ? 2 * camera.Size / size.Y : 2 * camera.Size * screen / size.X;
        Object.LocalScale = new(scale);
    }
}

public enum FitterPattern { Default, Full, Width, Height, Min, Max }

/// <summary>Fits a background to the view once, by a rule.</summary>
public sealed class UIBackgroundAdjustor : Component
{
    public FitterPattern fitter;
    public Sprite? spriteBg;
    public SceneObject? transformBg;

    Vector2 cameraSize;

    protected override void OnStart()
    {
        if (Camera.Main is not { } camera) return;
        cameraSize = new Vector2(camera.Aspect, 1) * 2 * camera.Size;
        transformBg = spriteBg?.Object ?? Object;
        spriteBg ??= Object.Get<Sprite>();
        SetBackgroundSize();
    }

    public void SetBackgroundSize()
    {
        if (spriteBg?.Picture is not { } picture || transformBg == null) return;
        var (own, world) = (spriteBg.Object.LocalScale, spriteBg.Object.WorldScale);
        var bounds = picture.Size / Picture.PixelsPerUnit * new Vector2(world.X, world.Y);
        if (bounds.X == 0 || bounds.Y == 0) return;
        // The bounds already contain the present scale, so this corrects it rather than replacing
        // it: own scale 2, 10 wide in a view of 15, gives 3. Calling it again changes nothing.
        var (x, y) = (own.X * cameraSize.X / bounds.X, own.Y * cameraSize.Y / bounds.Y);
        transformBg.LocalScale = fitter switch
        {
            FitterPattern.Default or FitterPattern.Width => new(x, x, 1),
            FitterPattern.Full => new(x, y, 1),
            FitterPattern.Height => new(y, y, 1),
            FitterPattern.Min => new(MathF.Min(x, y), MathF.Min(x, y), 1),
            FitterPattern.Max => new(MathF.Max(x, y), MathF.Max(x, y), 1),
            _ => Vector3.Zero,
        };
    }
}

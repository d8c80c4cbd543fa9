using WqKit;

namespace Brisklume;

/// <summary>Keeps a background over the whole view, and its corner pieces in the corners, whatever the window's shape.</summary>
public sealed class LevelBgAdapter : Component
{
    const float DESIGN_SCREEN_RATIO = 16f / 9, LONGEST_SCREEN_RATIO = 2.1653333f, SHORTEST_SCREEN_RATION = 4f / 3;

    /// <summary>All that there is of the scene, and what a window of the usual shape shows of it; in units of the world.</summary>
    static readonly Vector2 Whole = new(24, 13.5f), Usual = new(19.2f, 10.8f);

    /// <summary>What covers the view.</summary>
    public SceneObject? scene;
    public LevelBgCorner? leftDown, rightDown, leftTop, rightTop;

    protected override void OnCreate()
    {
        Adapt(Camera.Main);
        EventManager.RegisterEvent<Camera>(CameraAdapter.CAMERA_ADAPTOR_SIZE_CHANGED, Adapt);
    }

    protected override void OnDestroy() => EventManager.UnregisterEvent<Camera>(CameraAdapter.CAMERA_ADAPTOR_SIZE_CHANGED, Adapt);

    public void Adapt(Camera? camera)
    {
        if (camera == null) return;
        var ratio = (float)Screen.Width / Screen.Height;
        var half = new Vector2(camera.Size * ratio, camera.Size);
        if (scene != null)
        {
            var (least, usual) = (2 * half / Whole, 2 * half / Usual);
            scene.LocalScale = new(MathF.Max(MathF.Max(least.X, least.Y), MathF.Min(usual.X, usual.Y)));
        }
        var wider = ratio > DESIGN_SCREEN_RATIO;
        var share = (ratio - DESIGN_SCREEN_RATIO) / ((wider ? LONGEST_SCREEN_RATIO : SHORTEST_SCREEN_RATION) - DESIGN_SCREEN_RATIO);
        Place(leftDown, -half);
        Place(rightDown, half with { Y = -half.Y });
        Place(leftTop, half with { X = -half.X });
        Place(rightTop, half);

        void Place(LevelBgCorner? corner, Vector2 at)
        {
            if (corner == null) return;
            corner.Object.LocalPosition = new(at, corner.Object.LocalPosition.Z);
            if (wider) corner.ApplyOffsetBaseLongest(share);
            else corner.ApplyOffsetBaseShortest(share);
        }
    }
}

/// <summary>How far a piece is from its corner: on the widest, the usual and the narrowest window, and between them accordingly.</summary>
public sealed class LevelBgCorner : Component
{
    public float offsetLongestDeviceHor, offsetShortestDeviceHor, offsetDesignDeviceHor, offsetLongestDeviceVer, offsetShortestDeviceVer, offsetDesignDeviceVer;

    public void ApplyOffsetBaseLongest(float share) => Apply(new(offsetLongestDeviceHor, offsetLongestDeviceVer), share);
    public void ApplyOffsetBaseShortest(float share) => Apply(new(offsetShortestDeviceHor, offsetShortestDeviceVer), share);

    void Apply(Vector2 end, float share) =>
        Object.LocalPosition += new Vector3(Vector2.Lerp(new(offsetDesignDeviceHor, offsetDesignDeviceVer), end, Math.Clamp(share, 0, 1)), 0);
}

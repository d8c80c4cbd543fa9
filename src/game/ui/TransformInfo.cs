namespace Brisklume;

/// <summary>A stored placement.</summary>
[Authored]
public sealed class TransformProperties
{
    public Vector2 pivot = new(0.5f), anchorMin = new(0.5f), anchorMax = new(0.5f);
    public Vector3 localScale = Vector3.One;
    public Vector2 sizeDelta, anchoredPosition;
    public Vector3 anchoredPosition3D;
    public Quaternion localRotation = Quaternion.Identity;
    public Vector3 localPosition;

    /// <summary>Gives an object this placement.</summary>
    public void SetTransformBaseProperties(SceneObject trans)
    {
        trans.LocalScale = localScale;
        trans.LocalRotation = localRotation;
        if (trans.Rect is not { } rect)
        {
            trans.LocalPosition = localPosition;
            return;
        }
        (rect.Pivot, rect.AnchorMin, rect.AnchorMax, rect.SizeDelta) = (pivot, anchorMin, anchorMax, sizeDelta);
        rect.At = anchoredPosition3D == default ? anchoredPosition : new(anchoredPosition3D.X, anchoredPosition3D.Y);
        trans.LocalPosition = trans.LocalPosition with { Z = anchoredPosition3D.Z };
    }

    /// <summary>Takes over an object's placement, but for its rotation.</summary>
    public void SetPropertiesBaseTransform(SceneObject trans)
    {
        localScale = trans.LocalScale;
        if (trans.Rect is not { } rect)
        {
            localPosition = trans.LocalPosition;
            return;
        }
        (pivot, anchorMin, anchorMax, sizeDelta, anchoredPosition) = (rect.Pivot, rect.AnchorMin, rect.AnchorMax, rect.SizeDelta, rect.At);
        anchoredPosition3D = new(rect.At, trans.LocalPosition.Z);
    }

    public void CopyTo(TransformProperties to) =>
        (to.pivot, to.anchorMin, to.anchorMax, to.localScale, to.sizeDelta, to.anchoredPosition, to.anchoredPosition3D, to.localRotation, to.localPosition) =
        (pivot, anchorMin, anchorMax, localScale, sizeDelta, anchoredPosition, anchoredPosition3D, localRotation, localPosition);

    public void SwitchTransformProperties(TransformProperties other)
    {
        var mine = new TransformProperties();
        CopyTo(mine);
        other.CopyTo(this);
        mine.CopyTo(other);
    }
}

/// <summary>Has one placement for wide screens and one for upright ones.</summary>
public sealed class TransformInfo : Component
{
    public TransformProperties propertiesPortrait = new(), propertiesLandscape = new();

    protected override void OnEnable()
    {
        TransformInfoManager.instance.Add(this);
        SetTransformBaseScreen(DeviceOrientationInfo.instance.isLandscape);
    }

    protected override void OnDisable() => TransformInfoManager.instance.Remove(this);

    public void SetTransformBaseScreen(bool isLand) => (isLand ? propertiesLandscape : propertiesPortrait).SetTransformBaseProperties(Object);
}

/// <summary>Tells all placements when the screen turns.</summary>
public sealed class TransformInfoManager
{
    static readonly List<TransformInfo> allCachedTransform = [];
    static TransformInfoManager? _instance;

    public static TransformInfoManager instance => _instance ??= new();

    static TransformInfoManager() => Runner.Resetting += static () =>
    {
        allCachedTransform.Clear();
        _instance = null;
    };

    TransformInfoManager() => DeviceOrientationInfo.instance.orientationChanged += OrientationChanged;

    public void Add(TransformInfo info) => allCachedTransform.Add(info);
    public void Remove(TransformInfo info) => allCachedTransform.Remove(info);

    public static void OrientationChanged(bool isLandscape)
    {
        foreach (var info in allCachedTransform.ToArray()) info.SetTransformBaseScreen(isLandscape);
    }
}

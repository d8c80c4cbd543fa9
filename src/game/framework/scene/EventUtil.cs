namespace WqKit;

/// <summary>What the pointer is over.</summary>
public static class EventUtil
{
    /// <summary>Something of the interface.</summary>
    public static bool IsPointerOverEventSystem => Pointers.Over is { Object: not null, OnCanvas: true };

    /// <summary>The collider of this object, as the main camera sees it.</summary>
    public static bool CheckMouseHit2D(SceneObject o) => IsHit(o, Input.Pointer);

    internal static bool IsHit(SceneObject o, Vector2 screen) =>
        Camera.Main is { } camera && camera.ToWorld(screen) is var at && Colliders.At(new(at.X, at.Y))?.Object is { } hit && ReferenceEquals(hit, o);
}

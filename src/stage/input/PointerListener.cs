namespace Stage;

/// <summary>
/// Tells others what the pointer does to its object: a thing on a canvas, or one in the world with a collider on it or below it.
/// Disable it, and the pointer takes no notice of the object.
/// </summary>
public sealed class PointerListener : Component, ITouchable
{
    public event Action<SceneObject>? Down;
    public event Action<SceneObject>? Up;
    public event Action<SceneObject>? Clicked;

    /// <summary>A long press.</summary>
    public event Action<SceneObject>? Held;
    public event Action<SceneObject>? Entered;
    public event Action<SceneObject>? Left;

    /// <summary>The listener of an object, which gets one if it has none.</summary>
    public static PointerListener Of(SceneObject o) => o.GetOrAdd<PointerListener>();

    void ITouchable.PointerDown(PointerEvent e) => Down.Tell(Object);
    void ITouchable.PointerUp(PointerEvent e) => Up.Tell(Object);
    void ITouchable.PointerClick(PointerEvent e) => Clicked.Tell(Object);
    void ITouchable.PointerHeld(PointerEvent e) => Held.Tell(Object);
    void ITouchable.PointerEnter(PointerEvent e) => Entered.Tell(Object);
    void ITouchable.PointerLeave(PointerEvent e) => Left.Tell(Object);
}

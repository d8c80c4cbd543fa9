using System.Numerics;

namespace Stage;

/// <summary>
/// Where a finger or the mouse is and what it is busy with. There is one for each finger, which lives on and changes: take from
/// it what you need, but do not keep it.
/// </summary>
public sealed class PointerEvent
{
    public int Finger { get; internal init; }

    /// <summary>In pixels of the screen from the lower left; where it is, and where it was pressed.</summary>
    public Vector2 Position { get; internal set; }
    public Vector2 Start { get; internal set; }

    /// <summary>How far it has moved in this step.</summary>
    public Vector2 Moved { get; internal set; }

    /// <summary>Seconds since it was pressed.</summary>
    public float HeldFor { get; internal set; }

    /// <summary>What lies topmost under it.</summary>
    public PointerHit Hit { get; internal set; }

    /// <summary>The object that took the press and may still be clicked.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>Who takes its movements.</summary>
    public IDraggable? Dragged { get; internal set; }

    /// <summary>What lay topmost where it was pressed.</summary>
    internal SceneObject? PressedOn;

    internal SceneObject? Hovered;
    internal bool Down;

    /// <summary>The place under it, in the space of an object that its camera sees.</summary>
    public Vector2 In(SceneObject o) => Hit.Camera.Alive()?.ToLocal(o, Position) ?? default;
}

/// <summary>
/// A component that can be pressed and clicked. The innermost object under the pointer that has one takes the press; all of
/// them on that object are told.
/// </summary>
public interface ITouchable
{
    bool Live { get; }
    void PointerDown(PointerEvent e) { }
    void PointerUp(PointerEvent e) { }

    /// <summary>Released over the same object, and not dragged away in between.</summary>
    void PointerClick(PointerEvent e) { }

    /// <summary>Held for <see cref="Pointers.HoldTime"/> without moving away. A click can still follow.</summary>
    void PointerHeld(PointerEvent e) { }

    void PointerEnter(PointerEvent e) { }
    void PointerLeave(PointerEvent e) { }
}

/// <summary>A component that is dragged, or drags something. From then on nobody below it is clicked.</summary>
public interface IDraggable
{
    bool Live { get; }
    SceneObject Object { get; }

    /// <summary>Asked at every movement until somebody says yes, from the inside out. Small movements may still be a click.</summary>
    bool TakesDrag(PointerEvent e) => Vector2.Distance(e.Position, e.Start) > Pointers.Slack;

    /// <summary>Somebody presses on something in it. Tells whether that was moving by itself; then he wanted no more than to stop it.</summary>
    bool Stop(SceneObject pressed) => false;

    void DragBegan(PointerEvent e) { }
    void Dragged(PointerEvent e);
    void DragEnded(PointerEvent e) { }
}

/// <summary>A component that the wheel moves.</summary>
public interface IWheelable
{
    bool Live { get; }

    /// <summary>Says whether it had any use for the turn; otherwise those around it are asked.</summary>
    bool Wheel(float turns);
}

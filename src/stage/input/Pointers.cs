/*
 * Turns the touches, mouse and wheel of one step into calls on the components under them. Step
 * follows the touches first, then the mouse if finger 0 isn't touching, and the wheel last. What a
 * finger is busy with stays in its PointerEvent from step to step: Look renews what it is over,
 * Press settles who is pressed, Move may hand the press to a draggable, and Release ends both.
 * Input must have taken its own step before, as its current state is read here.
 */
using System.Numerics;

namespace Stage;

/// <summary>
/// Brings touches, the mouse and its wheel to what lies under them: to canvases and to objects with a collider. What is on top
/// gets them, and hides what is below.
/// </summary>
public static class Pointers
{
    /// <summary>After so many seconds a press counts as a long one.</summary>
    public const float HoldTime = 0.6f;

    /// <summary>Pixels of the screen that a finger may move and still click.</summary>
    public static float Slack => Math.Min(Screen.Width, Screen.Height) / 90f;

    /// <summary>Asked about each touch in each step, in order; one that is refused is not there for the interface.</summary>
    public static Func<Touch, bool>? Accepts { get; set; }

    /// <summary>Asked before an object is clicked.</summary>
    public static Func<SceneObject, bool>? MayClick { get; set; }

    /// <summary>What the mouse or the first finger is over.</summary>
    public static PointerHit Over { get; private set; }

    static readonly List<PointerEvent> Fingers = [];

    static readonly Action<ITouchable, PointerEvent> Down = static (t, e) => t.PointerDown(e), Up = static (t, e) => t.PointerUp(e),
        Clicked = static (t, e) => t.PointerClick(e), Held = static (t, e) => t.PointerHeld(e),
        Entered = static (t, e) => t.PointerEnter(e), Left = static (t, e) => t.PointerLeave(e);

    /// <summary>Clicks an object by code, as if a finger had done it.</summary>
    public static void Click(SceneObject o) => Tell(o, Clicked, Of(0));

    internal static void Step()
    {
        // Finger 0 counts as touching even when Accepts refuses it, so the mouse doesn't step in
        // for it.
        var touched = false;
        foreach (var touch in Input.Touches)
        {
            // The two fingers that Input makes out of the wheel press nothing here.
            if (!touch.Real) continue;
            touched |= touch.Finger == 0;
            try
            {
                if (Accepts is null || Accepts(touch)) Follow(touch);
            }
            catch (Exception e) { Log.Error("Pointer", e); }
        }
        if (!touched && Input.Hovers)
        {
            // The mouse shares the event of finger 0, so hovering carries on when its button goes
            // down or up.
            var mouse = Of(0);
            (mouse.Moved, mouse.Position) = (Input.Pointer - mouse.Position, Input.Pointer);
            Look(mouse);
        }
        if (Input.Wheel != 0) Turn(Input.Wheel);
    }

    static PointerEvent Of(int finger)
    {
        foreach (var known in Fingers)
            if (known.Finger == finger) return known;
        var e = new PointerEvent { Finger = finger };
        Fingers.Add(e);
        return e;
    }

    static void Follow(in Touch touch)
    {
        var e = Of(touch.Finger);
        (e.Position, e.Moved) = (touch.Position, touch.Moved);
        // Has to come before Press, which takes Hit and Hovered as they are left here.
        Look(e);
        if (touch.Phase == TouchPhase.Began) Press(e);
        else if (e.Down)
        {
            if (e.Moved != Vector2.Zero) Move(e);
            // A cancelled touch still brings PointerUp and DragEnded, but no click.
            if (touch.Over) Release(e, touch.Phase == TouchPhase.Ended);
            else Hold(e);
        }
        // A lifted finger is over nothing, while a mouse stays where it is.
        if (touch.Over && !(Input.Hovers && touch.Finger == 0)) Hover(e, null);
    }

    static void Look(PointerEvent e)
    {
        e.Hit = PointerHit.Find(e.Position);
        if (e.Finger == 0) Over = e.Hit;
        Hover(e, TouchableAbove(e.Hit.Object));
    }

    static void Hover(PointerEvent e, SceneObject? over)
    {
        var before = e.Hovered;
        if (ReferenceEquals(before, over)) return;
        e.Hovered = over;
        Tell(before, Left, e);
        Tell(over, Entered, e);
    }

    static void Press(PointerEvent e)
    {
        (e.Start, e.HeldFor, e.Down) = (e.Position, 0, true);
        (e.PressedOn, e.Dragged) = (e.Hit.Object, null);
        // If the press stopped something moving, nobody gets down, up or click, yet PressedOn
        // stays, so a drag can still begin.
        e.Pressed = StopAbove(e.PressedOn) ? null : e.Hovered;
        Control.Focused = e.Pressed?.Get<Control>();
        Tell(e.Pressed, Down, e);
    }

    static void Move(PointerEvent e)
    {
        if (e.Dragged is null)
        {
            // Searched from where the press began, not from what is under the finger by now.
            e.Dragged = DraggableAbove(e.PressedOn.Alive(), e);
            if (e.Dragged is null) return;
            // A draggable on another object ends the press early. On the same object Pressed
            // stays, and its PointerUp waits for Release.
            if (!ReferenceEquals(e.Dragged.Object, e.Pressed))
            {
                Tell(e.Pressed, Up, e);
                e.Pressed = null;
            }
            e.Dragged.DragBegan(e);
        }
        if (e.Dragged.Live) e.Dragged.Dragged(e);
    }

    static void Hold(PointerEvent e)
    {
        var before = e.HeldFor;
        e.HeldFor += Clock.UnscaledDelta;
        // True only in the step that crosses the limit: from 0.59 to 0.61 it tells, from 0.61 to
        // 0.63 no more.
        if (before < HoldTime && e.HeldFor >= HoldTime && e.Dragged is null && ReferenceEquals(e.Hovered, e.Pressed)) Tell(e.Pressed, Held, e);
    }

    static void Release(PointerEvent e, bool mayClick)
    {
        // Cleared before anyone is told, so a failing DragEnded leaves no press behind.
        var (pressed, dragged) = (e.Pressed, e.Dragged);
        (e.Down, e.Pressed, e.Dragged, e.PressedOn) = (false, null, null, null);
        Tell(pressed, Up, e);
        // MayClick is asked last, once all else allows the click; without one the click goes
        // ahead.
        if (mayClick && dragged is null && pressed is { Active: true } && ReferenceEquals(e.Hovered, pressed) && MayClick?.Invoke(pressed) != false)
            Tell(pressed, Clicked, e);
        if (dragged is { Live: true }) dragged.DragEnded(e);
    }

    static void Turn(float turns)
    {
        var hit = PointerHit.Find(Input.Pointer);
        for (var o = hit.Object; o is not null; o = o.Parent)
            if (o.Get<IWheelable>() is { Live: true } wheelable && wheelable.Wheel(turns)) return;
        // Over a canvas an unused turn is dropped. Elsewhere it becomes a pinch, which Input
        // begins in its next step.
        if (!hit.OnCanvas) Input.Pinch(turns);
    }

    static SceneObject? TouchableAbove(SceneObject? o)
    {
        for (; o is not null; o = o.Parent)
            foreach (var component in o.Components)
                if (component is ITouchable { Live: true }) return o;
        return null;
    }

    /// <summary>Nobody means the button that just glides by.</summary>
    static bool StopAbove(SceneObject? pressed)
    {
        var stopped = false;
        // Goes on after the first yes, so that everything moving around the press is stopped.
        for (var o = pressed; o is not null; o = o.Parent)
            foreach (var component in o.Components)
                if (component is IDraggable { Live: true } draggable) stopped |= draggable.Stop(pressed!);
        return stopped;
    }

    static IDraggable? DraggableAbove(SceneObject? o, PointerEvent e)
    {
        for (; o is not null; o = o.Parent)
            foreach (var component in o.Components)
                if (component is IDraggable { Live: true } draggable && draggable.TakesDrag(e)) return draggable;
        return null;
    }

    /// <summary>Tells all on the object, who may meanwhile come, go and fail.</summary>
    static void Tell(SceneObject? o, Action<ITouchable, PointerEvent> what, PointerEvent e)
    {
        if (o is null || o.Destroyed) return;
        // Count is read anew each time, as those told may add or remove components.
        for (var i = 0; i < o.Components.Count; i++)
        {
            if (o.Components[i] is not ITouchable { Live: true } touchable) continue;
            try { what(touchable, e); }
            catch (Exception failure) { Log.Error($"Pointer on {o.Path}", failure); }
        }
    }

    internal static void Reset()
    {
        // Presses and drags under way are forgotten without PointerUp or DragEnded.
        Fingers.Clear();
        (Accepts, MayClick, Over) = (null, null, default);
    }
}

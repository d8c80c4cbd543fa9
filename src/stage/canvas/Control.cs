namespace Stage;

public enum ControlState { Normal, Hovered, Pressed, Disabled }

/// <summary>Shows the state of the control that it belongs to: the nearest on its object or above.</summary>
public interface IControlLook
{
    /// <param name="instant">Without a motion, since nobody has seen the state before.</param>
    void Show(ControlState state, bool instant);
}

/// <summary>The base of all that the player operates on a canvas. The one pressed last has the keyboard.</summary>
public abstract class Control : Component, ITouchable
{
    /// <summary>The control's own switch. Groups above it can switch it off, too.</summary>
    [Authored]
    public bool Interactable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Refresh();
        }
    } = true;

    /// <summary>Doesn't answer for a moment, as while it flies in, without looking switched off.</summary>
    public bool Busy
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Refresh();
        }
    }

    /// <summary>Whether it answers the player now.</summary>
    public bool Usable { get; private set; }

    public ControlState State { get; private set; }

    /// <summary>Raised for every button and toggle of the game that is used, just before it does what it is for.</summary>
    public static event Action<Control>? Used;

    /// <summary>Who gets what is typed.</summary>
    public static Control? Focused
    {
        get => field.Alive();
        set
        {
            if (ReferenceEquals(field, value)) return;
            var before = field.Alive();
            field = value;
            before?.OnFocus(false);
            value?.OnFocus(true);
        }
    }

    bool _over, _down;

    protected override void OnEnable() => Refresh(instant: true);

    protected override void OnDisable()
    {
        _over = _down = false;
        if (ReferenceEquals(Focused, this)) Focused = null;
    }

    protected override void OnParentChanged() => Refresh();

    /// <summary>The state has changed, or has to be shown for the first time.</summary>
    protected virtual void OnState(ControlState state, bool instant) => TellLooks(Object, state, instant);

    /// <summary>Pressed and released, or Enter while it has the keyboard.</summary>
    protected virtual void OnClick() { }

    protected void TellUsed() => Used.Tell(this);

    protected virtual void OnPress(PointerEvent e) { }

    /// <summary>It got the keyboard, or lost it.</summary>
    protected virtual void OnFocus(bool focused) { }

    /// <summary>Each step while it has the keyboard.</summary>
    protected virtual void OnKeys()
    {
        if (!Input.Pressed(Key.Enter)) return;
        // What comes up by this click must not take the same key for its own.
        Input.Use(Key.Enter);
        OnClick();
    }

    void ITouchable.PointerDown(PointerEvent e)
    {
        _down = true;
        Refresh();
        if (Usable) OnPress(e);
    }

    void ITouchable.PointerUp(PointerEvent e)
    {
        _down = false;
        Refresh();
    }

    void ITouchable.PointerClick(PointerEvent e)
    {
        if (Usable) OnClick();
    }

    void ITouchable.PointerEnter(PointerEvent e)
    {
        _over = true;
        Refresh();
    }

    void ITouchable.PointerLeave(PointerEvent e)
    {
        _over = false;
        Refresh();
    }

    void Refresh(bool instant = false)
    {
        if (!Live) return;
        var on = Interactable && Group.InteractableAbove(Object);
        Usable = on && !Busy;
        var state = !on ? ControlState.Disabled : Busy || !_over ? ControlState.Normal : _down ? ControlState.Pressed : ControlState.Hovered;
        if (state == State && !instant) return;
        State = state;
        OnState(state, instant);
    }

    static void TellLooks(SceneObject o, ControlState state, bool instant)
    {
        for (var i = 0; i < o.Components.Count; i++)
            if (o.Components[i] is IControlLook look) look.Show(state, instant);
        for (var i = 0; i < o.Children.Count; i++)
            if (o.Children[i].Get<Control>() is null) TellLooks(o.Children[i], state, instant);
    }

    /// <summary>A group has changed its mind about what may be used.</summary>
    internal static void RefreshBelow(SceneObject o)
    {
        for (var i = 0; i < o.Components.Count; i++) (o.Components[i] as Control)?.Refresh();
        for (var i = 0; i < o.Children.Count; i++) RefreshBelow(o.Children[i]);
    }

    internal static void StepFocused()
    {
        if (Focused is { Usable: true } control) control.OnKeys();
    }

    internal static void Reset() => (Focused, Used) = (null, null);
}

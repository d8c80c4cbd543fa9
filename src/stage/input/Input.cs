using System.Numerics;

namespace Stage;

/// <summary>The keys that the game knows. Back is escape, and <see cref="Mouse2"/> the mouse's other button.</summary>
public enum Key
{
    Back, Enter, Tab, Space, Left, Right, Up, Down, Home, End, Plus, Minus, Delete, Backspace, Shift, Control, Alt, Mouse2,
    A, B, C, H, S, V, W, X, F11,
}

/// <summary>
/// What the player writes with the help of his system's input method, for scripts with more letters than keys. It isn't typed yet. The
/// method is busy with the part between the two places, and the cursor stands at the second.
/// </summary>
public readonly record struct Composition(string Text, int From, int At);

/// <summary>What the player does, as of this step. The window feeds it, or a test.</summary>
public static class Input
{
    static readonly List<Touch> Current = [];
    static readonly List<(int Finger, TouchPhase Phase, Vector2 Position)> Fed = [];
    static readonly HashSet<Key> HeldKeys = [], PressedKeys = [], ReleasedKeys = [];
    static readonly List<(Key Key, bool Down)> FedKeys = [];

    public static Items<Touch> Touches => new(Current);

    /// <summary>Where the mouse is, or the last touch was.</summary>
    public static Vector2 Pointer { get; private set; }

    /// <summary>There is a mouse, which points at things without touching them.</summary>
    public static bool Hovers { get; private set; }

    /// <summary>Turns of the wheel in this step, away from the player positive.</summary>
    public static float Wheel { get; private set; }

    /// <summary>What was typed in this step.</summary>
    public static string Typed { get; private set; } = "";

    /// <summary>What is being composed, and will be typed in the end.</summary>
    public static Composition? Composed { get; private set; }

    /// <summary>Control gives orders. With Alt it writes letters instead: on Windows the two together are the key AltGr.</summary>
    public static bool Commands => Held(Key.Control) && !Held(Key.Alt);

    /// <summary>In this step, be it for a part of it.</summary>
    public static bool Held(Key key) => HeldKeys.Contains(key) || PressedKeys.Contains(key);
    public static bool Pressed(Key key) => PressedKeys.Contains(key);
    public static bool Released(Key key) => ReleasedKeys.Contains(key);

    /// <summary>Whoever has made use of a key takes it from all who ask later, also about its release.</summary>
    public static void Use(Key key)
    {
        PressedKeys.Remove(key);
        HeldKeys.Remove(key);
        if (_repeating == key) _repeating = null;
    }

    /// <summary>The same for all keys pressed in this step: they wrote a text.</summary>
    internal static void UsePressed() => PressedKeys.Clear();

    /// <summary>Pressed now, or held for so long that it counts as pressed again and again: for moving through a text.</summary>
    public static bool Repeats(Key key) => Pressed(key) || key == _repeating && _repeatIn <= 0;

    /// <summary>What is copied and pasted. The window lends the system's own; without one it stays within the game.</summary>
    public static string Clipboard
    {
        get => ReadClipboard?.Invoke() ?? _clipboard;
        set
        {
            _clipboard = value;
            WriteClipboard?.Invoke(value);
        }
    }

    public static Func<string?>? ReadClipboard { get; set; }
    public static Action<string>? WriteClipboard { get; set; }

    /// <summary>Takes what is being composed as it stands, and the input method begins anew.</summary>
    internal static string TakeComposed()
    {
        if (_composed is not { } composed) return "";
        Composed = _composed = null;
        DropComposition?.Invoke();
        return composed.Text;
    }

    /// <summary>The window tells the input method to forget what it was busy with.</summary>
    public static Action? DropComposition { get; set; }

    static Vector2? _pointer;
    static float _wheel;
    static string _typed = "", _clipboard = "";
    static Composition? _composed;
    static Key? _repeating;
    static float _repeatIn;

    public static void FeedTouch(int finger, TouchPhase phase, Vector2 position) => Fed.Add((finger, phase, position));

    /// <summary>The mouse is here, with no button held.</summary>
    public static void FeedPointer(Vector2 position) => _pointer = position;
    public static void FeedWheel(float turns) => _wheel += turns;

    /// <summary>Typed, or what a composition came to, which is then over.</summary>
    public static void FeedText(string text) => (_typed, _composed) = (_typed + text, null);

    /// <summary>Keys that are pressed now are the input method's, and must not be fed.</summary>
    public static bool Composes => _composed is not null;

    /// <summary>An empty text ends it.</summary>
    /// <param name="start">Where the part begins that the input method is busy with, or the cursor stands if that has no length; below 0: at the end.</param>
    public static void FeedComposition(string text, int start, int length)
    {
        var at = start < 0 ? text.Length : Math.Min(start + Math.Max(length, 0), text.Length);
        // Some name the whole text while it is not busy with any part of it.
        var from = length > 0 && at - start < text.Length ? Math.Min(start, at) : at;
        _composed = text == "" ? null : new(text, from, at);
    }

    public static void FeedKey(Key key, bool down) => FedKeys.Add((key, down));

    /// <summary>Lets go of everything: the player looks elsewhere, and nobody will tell how it goes on.</summary>
    internal static void LetGo()
    {
        // The system forgets what was being composed, though the player has seen it written.
        _typed += TakeComposed();
        // Also of what the next step would only begin with.
        var fingers = new Dictionary<int, Vector2>();
        foreach (var touch in Current)
            if (touch.Real) fingers[touch.Finger] = touch.Position;
        foreach (var fed in Fed) fingers[fed.Finger] = fed.Position;
        foreach (var (finger, position) in fingers) FeedTouch(finger, TouchPhase.Cancelled, position);
        foreach (var key in Enum.GetValues<Key>()) FeedKey(key, false);
    }

    internal static void Step()
    {
        (Wheel, _wheel, Typed, _typed, Composed) = (_wheel, 0, _typed, "", _composed);
        StepKeys();
        if (_pointer is { } pointer) (Pointer, Hovers, _pointer) = (pointer, true, null);

        Current.RemoveAll(static t => t.Over);
        for (var i = 0; i < Current.Count; i++)
            Current[i] = Current[i] with { Phase = TouchPhase.Stationary, Moved = default, DeltaTime = Clock.UnscaledDelta };
        var later = 0;
        for (var i = 0; i < Fed.Count; i++)
            if (IsPutOff(Fed[i].Finger, later) || !Take(Fed[i])) Fed[later++] = Fed[i];
        Fed.RemoveRange(later, Fed.Count - later);
        StepPinch();
    }

    static bool IsPutOff(int finger, int later)
    {
        for (var i = 0; i < later; i++)
            if (Fed[i].Finger == finger) return true;
        return false;
    }

    /// <summary>
    /// Takes over what a finger did, unless that has to wait: it begins in one step, moves and ends in later ones, so that
    /// the shortest tap is seen whole.
    /// </summary>
    static bool Take((int Finger, TouchPhase Phase, Vector2 Position) fed)
    {
        var at = -1;
        for (var i = 0; i < Current.Count; i++)
            if (Current[i].Finger == fed.Finger) at = i;
        if (at < 0)
        {
            if (fed.Phase != TouchPhase.Began) return true;
            Current.Add(new(fed.Finger, fed.Phase, fed.Position, default, Clock.UnscaledDelta));
        }
        else
        {
            var touch = Current[at];
            if (touch.Phase == TouchPhase.Began || touch.Over) return false;
            Current[at] = touch with
            {
                Phase = fed.Phase == TouchPhase.Began ? TouchPhase.Moved : fed.Phase,
                Position = fed.Position,
                Moved = touch.Moved + fed.Position - touch.Position,
            };
        }
        Pointer = fed.Position;
        Hovers &= fed.Finger == 0;
        return true;
    }

    static void StepKeys()
    {
        PressedKeys.Clear();
        ReleasedKeys.Clear();
        if (_repeatIn <= 0) _repeatIn = 0.035f;
        _repeatIn -= Clock.UnscaledDelta;
        foreach (var (key, down) in FedKeys)
        {
            if (!(down ? HeldKeys.Add(key) : HeldKeys.Remove(key))) continue;
            (down ? PressedKeys : ReleasedKeys).Add(key);
            if (down) (_repeating, _repeatIn) = (key, 0.4f);
            else if (_repeating == key) _repeating = null;
        }
        FedKeys.Clear();
    }

    // ---- the wheel as two fingers

    const float PinchForTurn = 60, PinchInStep = 20, Easing = 0.2f, FarOut = 10_000;
    static float _pinch;

    /// <summary>Nobody else wanted the wheel: it moves two fingers, apart when turned away from the player.</summary>
    internal static void Pinch(float turns) => _pinch += turns * PinchForTurn;

    static void StepPinch()
    {
        var at = -1;
        for (var i = 0; i < Current.Count; i++)
            if (!Current[i].Real && at < 0) at = i;
        if (at < 0)
        {
            if (_pinch == 0) return;
            Current.Add(new(-2, TouchPhase.Began, new(-FarOut, 0), default, Clock.UnscaledDelta));
            Current.Add(new(-3, TouchPhase.Began, new(FarOut, 0), default, Clock.UnscaledDelta));
            return;
        }
        // Turns that follow each other become one movement.
        var by = MathF.Abs(_pinch) < 1 ? _pinch : Math.Clamp(_pinch * Easing, -PinchInStep, PinchInStep);
        _pinch -= by;
        var phase = by == 0 ? TouchPhase.Ended : TouchPhase.Moved;
        for (var i = 0; i < 2; i++)
        {
            var (touch, moved) = (Current[at + i], new Vector2(i == 0 ? -by / 2 : by / 2, 0));
            Current[at + i] = touch with { Phase = phase, Position = touch.Position + moved, Moved = moved };
        }
    }

    internal static void Reset()
    {
        Current.Clear();
        Fed.Clear();
        FedKeys.Clear();
        HeldKeys.Clear();
        PressedKeys.Clear();
        ReleasedKeys.Clear();
        (Pointer, _pointer, Hovers, Wheel, _wheel, Typed, _typed, _clipboard) = (default, null, false, 0, 0, "", "", "");
        (_repeating, _repeatIn, _pinch, Composed, _composed) = (null, 0, 0, null, null);
    }
}

using System.Numerics;

namespace Stage;

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>A finger on the screen, or the mouse with its button held, which is finger 0. Positions are pixels from the lower left.</summary>
public readonly record struct Touch(int Finger, TouchPhase Phase, Vector2 Position, Vector2 Moved, float DeltaTime);

public enum Key { Back, Enter, Tab, Space, Left, Right, Up, Down, Home, End, Delete, Backspace, Shift, Control, A, B, C, H, Q, S, V, W, X, F11 }

/// <summary>What the player does, as of this step. The window feeds it, or a test.</summary>
public static class Input
{
    static readonly List<Touch> Current = [];
    static readonly List<(int Finger, TouchPhase Phase, Vector2 Position)> Fed = [];
    static readonly HashSet<Key> Held_ = [], Pressed_ = [], Released_ = [];
    static readonly List<(Key Key, bool Down)> FedKeys = [];

    public static IReadOnlyList<Touch> Touches => Current;

    /// <summary>Where the mouse is, or the last touch was.</summary>
    public static Vector2 Pointer { get; private set; }

    /// <summary>Turns of the wheel in this step, away from the player positive.</summary>
    public static float Wheel { get; private set; }

    /// <summary>What was typed in this step.</summary>
    public static string Typed { get; private set; } = "";

    public static bool Held(Key key) => Held_.Contains(key);
    public static bool Pressed(Key key) => Pressed_.Contains(key);
    public static bool Released(Key key) => Released_.Contains(key);

    static float _wheel;
    static string _typed = "";

    public static void FeedTouch(int finger, TouchPhase phase, Vector2 position) => Fed.Add((finger, phase, position));
    public static void FeedPointer(Vector2 position) => Pointer = position;
    public static void FeedWheel(float turns) => _wheel += turns;
    public static void FeedText(string text) => _typed += text;
    public static void FeedKey(Key key, bool down) => FedKeys.Add((key, down));

    internal static void Step()
    {
        (Wheel, _wheel, Typed, _typed) = (_wheel, 0, _typed, "");
        Pressed_.Clear();
        Released_.Clear();
        foreach (var (key, down) in FedKeys)
            if (down ? Held_.Add(key) : Held_.Remove(key)) (down ? Pressed_ : Released_).Add(key);
        FedKeys.Clear();

        Current.RemoveAll(static t => t.Phase is TouchPhase.Ended or TouchPhase.Cancelled);
        for (var i = 0; i < Current.Count; i++) Current[i] = Current[i] with { Phase = TouchPhase.Stationary, Moved = default, DeltaTime = Clock.UnscaledDelta };
        // A touch goes through one phase a step at least: what ends in the step in which it began ends in the next.
        var later = 0;
        foreach (var (finger, phase, position) in Fed)
        {
            Pointer = position;
            var at = Current.FindIndex(t => t.Finger == finger);
            if (phase == TouchPhase.Began)
            {
                if (at < 0) Current.Add(new(finger, phase, position, default, Clock.UnscaledDelta));
            }
            else if (at >= 0)
            {
                var touch = Current[at];
                if (touch.Phase == TouchPhase.Began && phase is TouchPhase.Ended or TouchPhase.Cancelled && touch.Phase == TouchPhase.Began)
                {
                    Fed[later++] = (finger, phase, position);
                    continue;
                }
                Current[at] = touch with
                {
                    Phase = touch.Phase == TouchPhase.Began ? TouchPhase.Began : phase,
                    Position = position,
                    Moved = touch.Moved + position - touch.Position,
                };
            }
        }
        Fed.RemoveRange(later, Fed.Count - later);
    }

    internal static void EndStep() { }

    internal static void Reset()
    {
        Current.Clear();
        Fed.Clear();
        FedKeys.Clear();
        Held_.Clear();
        Pressed_.Clear();
        Released_.Clear();
        (Pointer, Wheel, _wheel, Typed, _typed) = (default, 0, 0, "", "");
    }
}
